#include "JPUIManager.h"

#include "jp/core/StrFmt.h"
#include "jp/jobproperties/jpmanager/LibraryServices.h"

#include <cstring>

namespace
{
/// A host may have filled the field to its last byte.
String GetCaption(const JPUIInfo* info)
{
    if (!info) return {};
    return StrFmt::string2String(info->szWindowCaption,
                                 strnlen(info->szWindowCaption, sizeof info->szWindowCaption));
}
}  // namespace

JPUIManager::JPUIManager(JPUIScope scope)
    : m_uiType(UiType::FromScope(scope)), m_bNoLockControls(scope == JP_SCOPE_VIRTUAL_PRINTER_WITHOUT_LOCKS)
{
}

JPUIManager::~JPUIManager()
{
    EndUI();
}

String JPUIManager::GetSessionName(const wxString& suffix) const
{
    return wxString(m_uiType.GetSessionName()) + L"_" + suffix;
}

bool JPUIManager::CreateUIs(int slot, const JPUIInfo* info, wxWindow* parent, wxLanguage language,
                            bool mixedMediaOnly)
{
    EndUI();
    m_window = LibraryServices::Get().MakeWindow({slot, m_uiType, parent, GetCaption(info)});
    if (!mixedMediaOnly) return GetMainUI().CreateContent(language);
    GetMainUI().CreateMixedMediaContent(language);
    return true;
}

void JPUIManager::EndUI()
{
    // The window cleans up through its session, so it is forgotten only afterwards.
    GetMainUI().DestroyUI();
    m_window = nullptr;
}

void JPUIManager::ForgetWindow(const SessionWindow& window)
{
    if (m_window == &window) m_window = nullptr;
}
