// The two ciphers in which servers take passwords. Keys and cipher texts are hexadecimal; plain texts are
// ISO 8859-1. A key may be longer than needed. Nothing comes back for a key that is too short, a text that
// the encoding cannot express, or a cipher text that was not made this way.
#pragma once

#include "jp/core/String.h"

#include <optional>

/// Single DES, block by block, padded as in PKCS #5. Weak, but what older printers understand.
std::optional<String> EncryptDataDES(const String& key, const String& plain);
std::optional<String> DecryptDataDES(const String& key, const String& cipher);

/// AES-256 in CBC mode. A zero byte ends the text; the pad bytes behind it count one less than their number.
std::optional<String> EncryptDataAES(const String& key, const String& iv, const String& plain);
std::optional<String> DecryptDataAES(const String& key, const String& iv, const String& cipher);

class QZControlInfo;

/// The cipher and keys of a printer, for the settings that its description marks.
class SettingCipher
{
public:
    explicit SettingCipher(const QZControlInfo& model);

    bool IsRequired() const { return m_required; }
    bool IsSecret(const String& keyword) const;
    std::optional<String> Encrypt(const String& plain) const;
    std::optional<String> Decrypt(const String& cipher) const;

    /// The secrets of a list in the job form, and the marker that tells the printer. `stored` is what the
    /// server has, and the secrets among `untouched` go back as they came. False when a secret would have to
    /// go in clear.
    [[nodiscard]] bool EncryptSettings(KeyValues& settings, const KeyValues& stored,
                                       const KeyValues& untouched) const;

private:
    const QZControlInfo& m_model;
    bool m_required;
    String m_algorithm;
};
