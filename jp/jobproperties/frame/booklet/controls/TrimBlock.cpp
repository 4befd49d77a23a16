/*
 * Lets the user choose the kind of trim for a book with a wrap cover and enter the lengths around
 * a picture of it. ReadJobs notes which side of the finish size was edited last, and ShowAlerts
 * uses that to mark the side at fault when the binder finds no paper. The alert itself is kept in
 * the picture, where ValidateSettings looks for it, so what is refused is what was last shown.
 */
#include "TrimBlock.h"

#include "jp/core/Lists.h"
#include "jp/core/Numbers.h"
#include "jp/core/StrFmt.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/frame/booklet/dialogs/BmDlgTrimAngles.h"
#include "jp/jobproperties/frame/booklet/offers/BookBinder.h"
#include "jp/jobproperties/frame/booklet/pictures/JPUIBMTrim.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/controls/JPUICheckBox.h"
#include "jp/jobproperties/ui/controls/numbers/JPUIMargin.h"
#include "jp/jobproperties/ui/controls/radios/JPUIRadioButton.h"
#include "jp/jobproperties/ui/widgets/fields/CNFloatSpinCtrl.h"

namespace
{
/// "4.00-12.00", in the unit that the field shows.
wxString GetRangeText(JPUIBase& field, const TrimRange& range)
{
    String min, max;
    field.OptionKeyToDisplayString(StrFmt::GetTxt(range.least), min);
    field.OptionKeyToDisplayString(StrFmt::GetTxt(range.most), max);
    return min + L"-" + max;
}

bool HasLength(const QZControlInfo& model, const String& key, const TrimRange& range)
{
    // A length is within the range if the nearest allowed length is that length itself. With a
    // range of 400 to 1200, 800 stays 800 and fits, while 1300 would be moved to 1200 and so does
    // not.
    const long length = LeadingNumber(model.GetSetting(key));
    return length == range.GetNearest(length);
}
}  // namespace

// ---------------------------------------------------------------------- Building

bool TrimBlock::IsNeeded(JPUISession& session)
{
    return AreWrapCoverBooks(session.GetModel()) && !session.GetModel().IsControlHidden(Key::QZBookTrimType);
}

TrimBlock::TrimBlock(long session, wxWindow* parent, BookletPlace place)
    : BookletBlock(session, parent, L"BookletTrim",
                   place == BookletPlace::Wizard ? UILanguageManager::Localize(L"Define Trim")
                                                 : UILanguageManager::Localize(L"Trim"))
{
    auto* all = new wxBoxSizer(wxVERTICAL);
    Place(all, Add(new JPUIRadioButton(m_sessionId, this, Key::QZBookTrimType, UIFlag::NoLabel)));
    auto* extras = new wxBoxSizer(wxHORIZONTAL);
    if (Offers(Key::QZBookFaceTrimOnly))
        extras->Add(Add(new JPUICheckBox(m_sessionId, this, Key::QZBookFaceTrimOnly, UIFlag::NoLabel)), 0,
                    wxALIGN_CENTER_VERTICAL | wxRIGHT, Spacing::Margin);
    // Without this setting m_angles stays null, which ShowStates checks.
    if (Offers(Key::QZBookHeadTrimAngle)) {
        m_angles = AddButton(UILanguageManager::Localize1(L"Trim Angles"), [this] { OpenAngles(); });
        extras->Add(m_angles);
    }
    all->Add(extras, 0, wxBOTTOM, Spacing::Controls);
    CreatePicture();
    all->Add(m_picture);
    AddLine(all);
}

void TrimBlock::CreatePicture()
{
    const bool hasShift = Offers(Key::QZBookTrimShift);
    m_picture = new JPUIBMTrim(this, hasShift);
    // The cast gives null if AddLength has made no JPUIMargin, so the finish fields may be null
    // wherever they are used later.
    const auto add = [this](const wchar_t* key) {
        return dynamic_cast<JPUIMargin*>(AddLength(m_picture, key));
    };
    // In the order of TrimField.
    m_finishHeight = add(Key::QZBookFinishHeight);
    m_finishWidth = add(Key::QZBookFinishWidth);
    // The picture tells the fields apart by their place in this list. A field that is missing
    // stays in it as null, so that those after it keep their index, and the shift goes last
    // because it is the one that may be left out.
    std::vector<wxWindow*> fields = {m_finishHeight, m_finishWidth, add(Key::QZBookFaceTrimValue),
                                     add(Key::QZBookHeadTrimValue), add(Key::QZBookFootTrimValue)};
    if (hasShift) {
        auto* shift =
            Add(new JPUICheckBox(m_sessionId, m_picture, Key::QZBookTrimShift, {}, UIFlag::NoLabel));
        // The picture writes it beside the box.
        accessibility::SetName(shift->GetUIHandle(), UILanguageManager::Localize(L"Trim Shift"));
        fields.push_back(shift);
    }
    m_picture->SetUIs(fields);
}

// ---------------------------------------------------------------------- Showing

void TrimBlock::ShowStates()
{
    if (const std::optional<BookletType> type = GetBookletType(Session()))
        m_picture->UpdateBinding(type->edge);
    // Without a trim, or with the least possible one, there are no lengths to enter. Disabling a
    // window in wxWidgets also disables its children, such as the check box for the shift.
    m_picture->Enable(!IsOneOf(Model().GetSetting(Key::QZBookTrimType), {kNone, L"MinTrim"}));
    if (m_angles) m_angles->EnableUI(CanEdit(Key::QZBookHeadTrimAngle));
    ShowAlerts();
}

// Tells the picture which ranges to show and which side to mark. If paper is not lacking, or one
// of the fields is missing, both texts stay empty, and they replace those of an earlier call.
void TrimBlock::ShowAlerts()
{
    wxString width, height;
    bool isWidthWrong = m_bWidthEdited;
    if (const BookBinder binder(Session()); m_finishWidth && m_finishHeight && binder.LacksPaper()) {
        const TrimRange widths = binder.GetFinishRange(Key::QZBookFinishWidth);
        const TrimRange heights = binder.GetFinishRange(Key::QZBookFinishHeight);
        width = GetRangeText(*m_finishWidth, widths);
        height = GetRangeText(*m_finishHeight, heights);
        // If the width fits and the height does not, isWidthWrong becomes false and the height is
        // marked; the other way round it is the width. If both fit or both do not, the side that
        // was edited last stays marked.
        const bool widthFits = HasLength(Model(), Key::QZBookFinishWidth, widths);
        // The one that was entered last, unless only the other is out of its range.
        if (widthFits != HasLength(Model(), Key::QZBookFinishHeight, heights)) isWidthWrong = !widthFits;
    }
    m_picture->SetFinishSize(width, height, isWidthWrong);
}

void TrimBlock::ReadJobs(const wxWindow* source)
{
    // A null source is ruled out first, because it would equal a finish field that was never made.
    // Other fields leave the flag as it is. It is set before the base class reads the jobs, so
    // that states shown from there already go by it.
    if (source && (source == m_finishWidth || source == m_finishHeight))
        m_bWidthEdited = source == m_finishWidth;
    BookletBlock::ReadJobs(source);
}

bool TrimBlock::ValidateSettings()
{
    // The alert comes first: the user gets its message, and the checks of the base class are not
    // run.
    if (m_picture->HasAlert()) {
        m_picture->DisplayErrorMessage();
        return false;
    }
    return BookletBlock::ValidateSettings();
}

void TrimBlock::OpenAngles()
{
    // The dialog takes over the unit of the finish height, or an empty one if there is no such
    // field.
    BmDlgTrimAngles(m_sessionId, this, m_finishHeight ? m_finishHeight->GetCurrentUnit() : String())
        .ShowModal();
}
