/*
 * Shows a single entry at first and puts in the whole list when the drop-down first opens. Until
 * then GetKey answers from m_initial, afterwards by position in m_options, so the entries must
 * stay in the order of the options.
 */
#include "KeyedChoice.h"

#include "jp/core/StrUtl.h"

KeyedChoice::KeyedChoice(wxWindow* parent, const KeyValues& options, const String& key, int width,
                         const String& strayText)
    : CNChoice(parent, wxID_ANY, wxDefaultPosition, {width, wxDefaultCoord}),
      m_options(options),
      m_initial(key, strayText.empty() ? key : strayText)
{
    const int index = key.empty() && !options.empty() ? 0 : StrUtl::FindKey(options, key, false);
    if (index >= 0) m_initial = options[index];
    if (m_initial.key.empty()) return;
    SetSelection(Append(EscapeMnemonics(m_initial.value)));
    Bind(wxEVT_COMMAND_CNTEXTARROW_DROPDOWN, [this](wxCommandEvent&) { Fill(); });
}

void KeyedChoice::Fill()
{
    if (std::exchange(m_bFilled, true)) return;
    DeleteAll();
    for (const KeyValue& option : m_options)
        Append(EscapeMnemonics(option.value));
    const int index = StrUtl::FindKey(m_options, m_initial.key, false);
    SetSelection(index >= 0 ? index : Append(EscapeMnemonics(m_initial.value)));
}

String KeyedChoice::GetKey() const
{
    // A negative selection turns into a huge index and fails the range check. So does a stray
    // key's entry: after five options it stands at index 5. Both give the initial key.
    const auto index = static_cast<size_t>(GetSelection());
    return m_bFilled && index < m_options.size() ? m_options[index].key : m_initial.key;
}
