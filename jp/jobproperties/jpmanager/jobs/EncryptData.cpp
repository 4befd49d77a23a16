/*
 * Enciphers and deciphers text for a printer with DES or AES-256, through nettle. Plain text goes
 * into a wiped buffer with its padding, is run in place and comes out as hexadecimal digits; the
 * way back checks digits, whole blocks and padding before it yields a text. SettingCipher picks
 * the algorithm and keys that the printer's description names and applies them to the secrets in a
 * list of settings. A step that fails gives nothing, which EncryptSettings turns into false.
 */
#include "EncryptData.h"

#include "JobForm.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"

#include <algorithm>
#include <cstdint>
#include <cstring>
#include <nettle/aes.h>
#include <nettle/cbc.h>
#include <nettle/des.h>
#include <vector>

namespace
{
constexpr wchar_t kDes[] = L"1";
constexpr wchar_t kAes[] = L"2";
constexpr wchar_t kHexDigits[] = L"0123456789ABCDEF";

/// Bytes that are wiped when they go. They never move, so they leave no copy behind.
class Bytes
{
public:
    explicit Bytes(size_t size) : m_bytes(size) {}
    ~Bytes()
    {
        if (!m_bytes.empty()) explicit_bzero(m_bytes.data(), m_bytes.size());
    }
    Bytes(const Bytes&) = delete;
    Bytes& operator=(const Bytes&) = delete;

    uint8_t* data() { return m_bytes.data(); }
    size_t size() const { return m_bytes.size(); }
    // Needs at least one byte; the decrypting functions make sure of it with IsWholeBlocks, which
    // refuses an empty text.
    size_t back() const { return m_bytes.back(); }

    /// Fills all bytes from the beginning of the text.
    bool ReadHex(const String& text)
    {
        if (text.length() < 2 * size()) return false;
        for (size_t i = 0; i < 2 * size(); ++i) {
            // The 16 leaves out the terminator of kHexDigits, which a zero character in the text
            // would otherwise match.
            const wchar_t* digit = std::wmemchr(kHexDigits, std::towupper(wchar_t(text[i])), 16);
            if (!digit) return false;
            // The high digit comes first: "3A" makes 0x03, then 0x3A. Whatever the byte held
            // before is shifted out.
            m_bytes[i / 2] = uint8_t(m_bytes[i / 2] << 4 | (digit - kHexDigits));
        }
        return true;
    }

    String GetHex() const
    {
        std::wstring text;
        for (const uint8_t byte : m_bytes)
            text += {kHexDigits[byte >> 4], kHexDigits[byte & 15]};
        return text;
    }

    // Writes one byte for each character and no more, so padding set before stays in place. Zero
    // is refused because it would end the text, and a character above 0xFF has no byte. The buffer
    // must be at least as long as the text.
    bool ReadText(const String& text)
    {
        for (size_t i = 0; i < text.length(); ++i) {
            const wchar_t character = text[i];
            if (character < 1 || character > 0xFF) return false;
            m_bytes[i] = uint8_t(character);
        }
        return true;
    }

    /// Nothing when a zero byte stands among the first `length`.
    std::optional<String> GetText(size_t length) const
    {
        String text;
        text.reserve(length + 1);
        for (size_t i = 0; i < length; ++i) {
            if (m_bytes[i] == 0) return {};
            text += wchar_t(m_bytes[i]);
        }
        return text;
    }

    void Pad(size_t start, size_t value)
    {
        std::fill(m_bytes.begin() + start, m_bytes.end(), uint8_t(value));
    }
    bool IsPadded(size_t count) const
    {
        return std::all_of(m_bytes.end() - count, m_bytes.end(),
                           [this](uint8_t byte) { return byte == back(); });
    }

private:
    std::vector<uint8_t> m_bytes;
};

/// The round keys of a cipher, wiped when they go.
template <typename Context>
struct Schedule : Context {
    ~Schedule() { explicit_bzero(static_cast<Context*>(this), sizeof(Context)); }
};

/// The next multiple above: there is always some padding.
size_t GetPaddedSize(size_t length, size_t block)
{
    return (length / block + 1) * block;
}

bool IsWholeBlocks(const String& hex, size_t block)
{
    return !hex.empty() && hex.length() % (2 * block) == 0;
}

bool RunDes(const String& keyText, Bytes& data, decltype(des_encrypt)* direction)
{
    Bytes key(DES_KEY_SIZE);
    if (!key.ReadHex(keyText)) return false;
    Schedule<des_ctx> schedule;
    des_set_key(&schedule, key.data());  // a weak key is the server's choice
    // Works in place, each block on its own, and needs whole blocks.
    direction(&schedule, data.size(), data.data(), data.data());
    return true;
}

// The CBC functions call a cipher through a const void pointer; a wrapper with exactly that
// signature avoids calling aes256_encrypt through a cast function pointer.
void EncryptAesBlocks(const void* schedule, size_t length, uint8_t* out, const uint8_t* in)
{
    aes256_encrypt(static_cast<const aes256_ctx*>(schedule), length, out, in);
}

void DecryptAesBlocks(const void* schedule, size_t length, uint8_t* out, const uint8_t* in)
{
    aes256_decrypt(static_cast<const aes256_ctx*>(schedule), length, out, in);
}

bool RunAes(const String& keyText, const String& ivText, Bytes& data, bool encrypt)
{
    Bytes key(AES256_KEY_SIZE);
    // A fresh copy for each call, since the CBC functions overwrite the vector as they go.
    Bytes iv(AES_BLOCK_SIZE);
    if (!key.ReadHex(keyText) || !iv.ReadHex(ivText)) return false;
    Schedule<aes256_ctx> schedule;
    aes256_ctx* context = &schedule;
    if (encrypt) {
        aes256_set_encrypt_key(context, key.data());
        cbc_encrypt(context, EncryptAesBlocks, AES_BLOCK_SIZE, iv.data(), data.size(), data.data(),
                    data.data());
    } else {
        aes256_set_decrypt_key(context, key.data());
        cbc_decrypt(context, DecryptAesBlocks, AES_BLOCK_SIZE, iv.data(), data.size(), data.data(),
                    data.data());
    }
    return true;
}
}  // namespace

std::optional<String> EncryptDataDES(const String& key, const String& plain)
{
    Bytes data(GetPaddedSize(plain.length(), DES_BLOCK_SIZE));
    // "abc" gets five bytes of value 5; eight characters get a whole further block of 8s.
    data.Pad(plain.length(), data.size() - plain.length());
    if (!data.ReadText(plain) || !RunDes(key, data, des_encrypt)) return {};
    return data.GetHex();
}

std::optional<String> DecryptDataDES(const String& key, const String& cipher)
{
    Bytes data(cipher.length() / 2);
    if (!IsWholeBlocks(cipher, DES_BLOCK_SIZE) || !data.ReadHex(cipher) || !RunDes(key, data, des_decrypt))
        return {};
    const size_t padding = data.back();
    // The range keeps IsPadded inside the buffer, which has at least one block here. If all of it
    // is padding, the result is an empty text, not nothing.
    if (padding < 1 || padding > DES_BLOCK_SIZE || !data.IsPadded(padding)) return {};
    return data.GetText(data.size() - padding);
}

std::optional<String> EncryptDataAES(const String& key, const String& iv, const String& plain)
{
    // The extra byte is the zero that ends the text: the buffer starts zeroed, and neither Pad nor
    // ReadText touches it. "abc" takes 4 bytes, then 12 pad bytes of value 11.
    const size_t length = plain.length() + 1;
    Bytes data(GetPaddedSize(length, AES_BLOCK_SIZE));
    data.Pad(length, data.size() - length - 1);
    if (!data.ReadText(plain) || !RunAes(key, iv, data, true)) return {};
    return data.GetHex();
}

std::optional<String> DecryptDataAES(const String& key, const String& iv, const String& cipher)
{
    Bytes data(cipher.length() / 2);
    if (!IsWholeBlocks(cipher, AES_BLOCK_SIZE) || !data.ReadHex(cipher) || !RunAes(key, iv, data, false))
        return {};
    const size_t padding = data.back() + 1;
    // A byte must remain for the zero before the padding, which also keeps `length` from wrapping
    // below 0. A last byte of 11 in a single block means 12 pad bytes, so the text has 16 - 12 - 1
    // = 3 characters.
    if (padding > AES_BLOCK_SIZE || padding >= data.size() || !data.IsPadded(padding)) return {};
    const size_t length = data.size() - padding - 1;
    if (data.data()[length] != 0) return {};
    return data.GetText(length);
}

// ---------------------------------------------------------------------- The cipher of a printer

SettingCipher::SettingCipher(const QZControlInfo& model)
    : m_model(model), m_required(model.IsOEMUseJPEncryptRequired())
{
    // The model is held by reference and must outlive the cipher. With an algorithm other than
    // kDes and kAes, Encrypt and Decrypt return nothing.
    model.GetUseSpecialAlgorithmValue(m_algorithm);
}

bool SettingCipher::IsSecret(const String& keyword) const
{
    return m_required && m_model.ControlHasFlag(keyword, L"Encrypt");
}

std::optional<String> SettingCipher::Encrypt(const String& plain) const
{
    const auto& [key, iv] = m_model.m_encryptionTexts;
    if (m_algorithm == kDes) return EncryptDataDES(key, plain);
    if (m_algorithm == kAes) return EncryptDataAES(key, iv, plain);
    return {};
}

std::optional<String> SettingCipher::Decrypt(const String& cipher) const
{
    const auto& [key, iv] = m_model.m_encryptionTexts;
    if (m_algorithm == kDes) return DecryptDataDES(key, cipher);
    if (m_algorithm == kAes) return DecryptDataAES(key, iv, cipher);
    return {};
}

bool SettingCipher::EncryptSettings(KeyValues& settings, const KeyValues& stored,
                                    const KeyValues& untouched) const
{
    if (!IsRequired()) return true;
    bool hasSecrets = false;
    bool enciphered = false;
    for (KeyValue& setting : settings) {
        const String keyword = WithStar(setting.key);
        if (!IsSecret(keyword)) continue;
        hasSecrets = true;
        if (setting.value.empty() || StrUtl::FindKeyValue(untouched, {keyword, setting.value}) >= 0) continue;
        const std::optional<String> text = Encrypt(setting.value);
        // Secrets earlier in the list may be enciphered by now, so after false the list is neither
        // the old nor the finished one.
        if (!text) return false;
        setting.value = *text;
        enciphered = true;
    }
    if (!hasSecrets) return true;

    // The marker also speaks for the secrets that stay as they came.
    const bool someStay = std::any_of(stored.begin(), stored.end(), [&](const KeyValue& old) {
        // A stored secret stays when the new list does not mention it or holds the same pair.
        const int now = StrUtl::FindKey(settings, old.key, false);
        return !old.value.empty() && IsSecret(WithStar(old.key)) && (now < 0 || settings[now] == old);
    });
    // New cipher text sets the marker; otherwise the stored one is repeated while old secrets
    // remain, and with none left it is emptied.
    const String marker = enciphered ? String(kTrue)
                          : someStay ? GetAttribute(stored, Key::QZEngAuthPwdEncrypted)
                                     : String();
    StrUtl::SetOrAppend(settings, {WithoutStar(Key::QZEngAuthPwdEncrypted), marker});
    return true;
}
