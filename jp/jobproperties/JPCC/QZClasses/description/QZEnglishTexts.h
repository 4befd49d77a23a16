// The texts of an English printer description, for translation. They stay as they are written until somebody
// asks for them, since most sessions never do.
#pragma once

#include "QZDescription.h"

#include <memory>
#include <string_view>
#include <vector>

class QZEnglishTexts
{
public:
    QZEnglishTexts(const QZStatements& statements, const QZDescription& description);

    /// (key, name) of a group or a control; for a sub-group or an option first a pair with the key of its
    /// group or control alone.
    KeyValues Get() const;

private:
    struct Entry {
        std::string_view owner;
        std::string_view key;
        QZDisplayName name;
        bool isControl;  ///< the owner, or the key without one, is a keyword
    };

    std::vector<std::shared_ptr<const QZDescriptionFile>> m_files;
    std::vector<Entry> m_entries;
};
