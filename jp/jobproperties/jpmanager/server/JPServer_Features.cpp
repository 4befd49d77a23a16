/*
 * Asks the server about its features, versions and settings, and turns the text answers into flags
 * and numbers. ReadServerLists can fetch all server information and features at once; while such a
 * list is empty, IsServerFeatureSupported, GetServerFeatureValue and GetServerInfo ask for each
 * item singly. The later methods build on these lookups and treat a missing answer as no or 0.
 * SetSDMUIData stores a set of such answers as flags, and SetClearInk passes clear coat support
 * and ink help texts to a model.
 */
#include "JPServer.h"
#include "ServerTable.h"
#include "jp/core/Numbers.h"
#include "jp/core/StrFmt.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/platform/LibraryFile.h"
#include "jp/serverdatamanager/qzsdm/data/InkHelpKeys.h"

#include <wx/crt.h>

namespace
{
// The first versions that have something.
constexpr int kImposeVersion = 26;
constexpr int kVDPRangeVersion = 21;
constexpr int kUtf8DescriptionsVersion = 4;
constexpr int kSpecialInksVersion = 20;
constexpr int kOstrel4ServerNumber = 11;

// Case does not matter; other texts, the empty one and "1" included, count as no.
bool IsYes(const String& value)
{
    return value.CompareNoCase(L"YES") == 0 || value.CompareNoCase(L"TRUE") == 0;
}
}  // namespace

// ---------------------------------------------------------------------- Asking

void JPServer::ReadServerLists()
{
    // Without a data source name, or when the library is not in a driver extension folder, the
    // lists stay as they are and single calls can still answer.
    if (GetDataSourceName().empty() || !platform::IsDriverExtensionFolder(platform::LibraryFolder())) return;
    m_table->AppendList(m_szServerInfo, Slot::GetServerInfoAll);
    m_table->AppendList(m_szServerFeatures, Slot::GetServerFeaturesAlls);
}

bool JPServer::IsServerFeatureSupported(const String& name) const
{
    if (m_szServerFeatures.empty()) return m_table->Affirms(Slot::IsServerFeatureSupported, name.wc_str());
    const String value = StrUtl::GetValue(m_szServerFeatures, name);
    // Besides "yes", a number from 1 up counts as support: "3" does, "0" does not.
    return value.CompareNoCase(L"yes") == 0 || WholeInt(value) >= 1;
}

bool JPServer::GetServerFeatureValue(const String& name, String& value) const
{
    // A listed feature with an empty value counts as unknown, and value is emptied in that case.
    if (!m_szServerFeatures.empty()) return !(value = StrUtl::GetValue(m_szServerFeatures, name)).empty();
    SDMText text;
    const bool known = m_table->Affirms(Slot::GetServerFeatureValue, name.wc_str(), text.Out());
    if (text) value = text.get();
    return known;
}

// Keeps an unknown feature apart from one whose number is 0.
std::optional<int> JPServer::GetFeatureNumber(const String& name) const
{
    String value;
    if (!GetServerFeatureValue(name, value)) return {};
    return WholeInt(value);
}

bool JPServer::GetServerInfo(JPSERVERINFO item, wxString& value) const
{
    // The list is keyed by the item's number as text, so item 7 is looked up as "7". Here value is
    // overwritten even when nothing is found; the single call below leaves it alone on failure.
    if (!m_szServerInfo.empty())
        return !(value = StrUtl::GetValue(m_szServerInfo, StrFmt::GetTxt(item))).empty();
    SDMText text;
    if (!m_table->Affirms(Slot::GetServerInfo, item, text.Out())) return false;
    value = String(text.get());
    return true;
}

// No value means that the call failed; an empty string is an answer.
std::optional<String> JPServer::GetServerValueFromDict(int dev, const String& key) const
{
    SDMText text;
    if (!m_table->Succeeds(Slot::GetServerValueFromDict, dev, text.Out(), key.wc_str())) return {};
    return String(text.get());
}

bool JPServer::IsDictionaryFlagOn(int dev, const String& key) const
{
    const String value = GetServerValueFromDict(dev, key).value_or(String());
    // Dictionary flags may also be given as "1"; higher numbers do not count.
    return IsYes(value) || value == L"1";
}

bool JPServer::GetServerValueFromAttrKey(int dev, const String& key, String& value) const
{
    SDMText text;
    const bool known = m_table->Affirms(Slot::GetAttributeValue, dev, key.wc_str(), text.Out());
    // Text that came along is handed over even when the result is false.
    if (text) value = text.get();
    return known;
}

bool JPServer::GetVersionInfo(enumVersionInfo kind, wxString& value) const
{
    SDMText text;
    if (!m_table->Succeeds(Slot::GetVersionInfo, kind, text.Out())) return false;
    // Success without text returns true and leaves value unchanged.
    if (text) value = text.get();
    return true;
}

// ---------------------------------------------------------------------- What the answers mean

void JPServer::SetSDMUIData()
{
    // With neither a list nor the call there is nothing to learn, and the flags keep their values.
    if (m_szServerFeatures.empty() && !m_table->Offers(Slot::IsServerFeatureSupported)) return;
    m_JobData.m_bTrapping = IsServerFeatureSupported(L"GA1_TRAPPING");
    m_JobData.m_bPigmatch = IsServerFeatureSupported(L"GA1_PIGMATCH");
    // Stored the other way round: a feature that the server does not confirm switches tabs off.
    // The print schedule is treated likewise.
    m_JobData.m_bTabsDisabled = !IsServerFeatureSupported(L"PRODUCTION1_TABS");
    m_JobData.m_bMMPreviews = IsServerFeatureSupported(L"PRODUCTION1_MM_PREVIEWS");
    m_JobData.m_bSchedulePrintDisabled = !IsServerFeatureSupported(L"PrintSchedule");
    m_JobData.m_bNoVDPImposeUIForTJ1 = IsServerFeatureSupported(L"NoVDPImposeUI_ForTJ1");
    m_JobData.m_bPCLOwnerInfoEnabled = IsServerFeatureSupported(L"PCLOwnerInfoEnable");
    // An empty optional compares as less than any number, so an unknown feature gives false.
    // Version 25 gives false as well, 26 gives true.
    m_JobData.m_bImposeEnabled = GetFeatureNumber(L"DBPROVERSION") >= kImposeVersion;
    m_JobData.m_bVDPRangeEnabled = GetFeatureNumber(L"VDPImpose") >= kVDPRangeVersion;
    m_bPrintAndDelete = IsServerFeatureSupported(L"PRINT_AND_DELETE");
    m_bProofPrint = IsServerFeatureSupported(L"PROOF_PRINT_ENABLED");
    m_bJobPreset = IsServerFeatureSupported(L"JOB_PRESET");
}

int JPServer::GetServerBookletMakerVersion() const
{
    return GetFeatureNumber(L"BOOKLETVERSION").value_or(0);
}

int JPServer::GetStackwellTabVersion() const
{
    String value;
    // The first character must be a digit, and it is read only after the check for an empty value.
    if (!GetServerFeatureValue(L"StackwellTabVersion", value) || value.empty() || !wxIsdigit(value[0]))
        return 0;
    const int version = WholeInt(value);
    // Only versions 1 and 2 are accepted; "3" gives 0, the same as no tabs.
    return version == 1 || version == 2 ? version : 0;
}

bool JPServer::IsOstrel4OrHigher() const
{
    wxString text;
    // A sufficient server number settles it; otherwise the version text is tried.
    if (GetServerInfo(SDM_INFO_SERVER_NUMBER, text) && WholeInt(text) >= kOstrel4ServerNumber) return true;
    wxString release;
    // StartsWith puts the rest of the text into release, and only its first character counts:
    // "b_ostrel5.1" leaves "5.1" and passes, "B_OSTREL10" leaves "10" and does not.
    return GetServerInfo(SDM_INFO_VERSION, text) && text.Upper().StartsWith(L"B_OSTREL", &release) &&
           !release.empty() && release[0] >= L'4' && release[0] <= L'9';
}

bool JPServer::IsServerPDFTabSupported() const
{
    return IsOstrel4OrHigher() || GetStackwellTabVersion() > 0;
}

bool JPServer::IsEngineKickout() const
{
    wxString text;
    // The comparison is exact, so "off" does not match, and neither does a missing answer.
    return GetServerInfo(SDM_INFO_ENGINE_KICKOUT, text) && text == L"OFF";
}

bool JPServer::IsUtf8PpdSupported() const
{
    return GetFeatureNumber(L"UTF8_VERSION") >= kUtf8DescriptionsVersion;
}

bool JPServer::IsSubstrateWidthFeatureSupported() const
{
    String value;
    // Stricter than IsServerFeatureSupported with a list: a number such as "1" is not accepted.
    return GetServerFeatureValue(L"SUBSTRATE_SIZE_BY_WIDTH", value) && value.CompareNoCase(L"YES") == 0;
}

bool JPServer::IsSubstrateFeatureSupported() const
{
    // Decided by the stored m_strPCDisplayStr, without a call to the server.
    return m_strPCDisplayStr.CompareNoCase(L"SubstrateCatalog") == 0;
}

bool JPServer::IsRipToDocFeatureSupported() const
{
    return IsServerFeatureSupported(L"RIP_TO_DOCUMENT_SIZE");
}

bool JPServer::IsMailBoxNameFeatureSupported() const
{
    return IsServerFeatureSupported(L"FEAT_mailbox_name_supported");
}

bool JPServer::IsTintmarkAppFeatureSupported() const
{
    return IsServerFeatureSupported(L"FEAT_ENABLE_TINTMARK_APP");
}

bool JPServer::isSetOptimizerShowOn(int dev) const
{
    // Unlike in IsDictionaryFlagOn, "1" does not count here.
    return IsYes(GetServerValueFromDict(dev, L"QZCOLORANTWHITEFIRST").value_or(String()));
}

// ---------------------------------------------------------------------- Clear and special inks

void JPServer::SetClearInk(QZControlInfo& model, int dev) const
{
    String version;
    model.GetCDIVersion(version);
    const bool driver = model.m_Scope == SCOPE_DRIVER;
    // Version "10" ends here in any case. In a driver "2" goes on, "19" ends and "20" goes on;
    // outside a driver every version but "10" goes on. After an early return the model is
    // unchanged.
    if (version == L"10" || (driver && version != L"2" && LeadingInt(version) < kSpecialInksVersion)) return;
    model.m_bClearCoat = driver || IsServerFeatureSupported(L"clear_coat/n_color");

    Strings topics;
    model.GetControlOptionKeys(Key::QZColorantHelpKey, topics);
    // The description's own help topics come first; the built-in keys for the version are used
    // only when it has none.
    const Strings keys = topics.empty() ? GetBuiltInCDIHelpKeys(version) : GetCDIHelpKeys(topics);
    SDMPtr<wchar_t*> answers;
    long count = static_cast<long>(keys.size());
    // The lent texts are temporaries that live until the call returns. The loop below relies on
    // count as it stands after the call.
    m_table->Call(Slot::GetLoclHelpStrings, dev, LentTexts(Strings(keys.size())).get(), LentTexts(keys).get(),
                  answers.Out(), &count);
    Strings texts;
    for (long i = 0; answers && i < count; ++i)
        texts.emplace_back(SDMText(answers.get()[i]).get());
    // Without answers the model keeps the help texts it has.
    if (!texts.empty()) model.SetCDIHelpKeyValues(keys, texts);
}
