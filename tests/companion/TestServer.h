// A small print server in a folder of its own, and short ways to call the frameworks.
#pragma once

#include "vrok10.h"
#include "vrokgasetup.h"
#include "vrokglobobj.h"
#include "vrokpcat.h"
#include "vrokscan.h"
#include "vrokvyx_color.h"
#include "vrokvyxm.h"

#include <filesystem>
#include <functional>
#include <initializer_list>
#include <string>
#include <utility>
#include <vector>

/// The address "press" answers from the folder. "press-mac" is the same server with the encoding MacRoman.
class TestServer
{
public:
    TestServer();
    ~TestServer();

    /// Of the folder as it was shipped.
    std::filesystem::path source(const std::string& file = "") const
    {
        return m_root / "servers/press" / file;
    }
    /// Of the working copy, which exists once someone connected.
    std::filesystem::path copy(const std::string& file = "", const std::string& address = "press") const
    {
        return m_root / "work" / address / file;
    }
    /// A local folder for downloads.
    std::filesystem::path local(const std::string& file = "") const { return m_root / "local" / file; }

    /// Starts the working copies afresh.
    void reset();

private:
    std::filesystem::path m_root;
};

void write(const std::filesystem::path& file, const std::string& content);
std::string read(const std::filesystem::path& file);

/// A connection that ends with its scope.
class Connected
{
public:
    explicit Connected(const std::string& address = "press", int timeout = 20);
    ~Connected() { INIT_disconnect(m_handle, nullptr); }
    Connected(const Connected&) = delete;
    operator LumetraServerHandle*() const { return m_handle; }

private:
    LumetraServerHandle* m_handle = nullptr;
};

/// A session that ends with its scope.
class Opened
{
public:
    using Open = std::function<LumetraResult(LumetraServerHandle*, LumetraSessionHandle*, LumetraNBTicket*)>;
    using Close = LumetraResult (*)(LumetraSessionHandle*, LumetraNBTicket*);

    Opened(LumetraServerHandle* handle, const Open& open, Close close) : m_close(close)
    {
        open(handle, &m_session, nullptr);
    }
    ~Opened() { m_close(&m_session, nullptr); }
    Opened(const Opened&) = delete;
    operator LumetraSessionHandle*() { return &m_session; }

private:
    LumetraSessionHandle m_session = {};
    Close m_close;
};

// What a call returned, released. A null text is "(none)".
using Texts = std::vector<std::string>;
std::string take(char* text);
Texts take(char** list, int count);
/// "key=value" per attribute, "!" after the key when locked, a nested set in braces.
std::string take(LumetraAttributes* set);

/// A set to pass to a call. It is gone with its scope.
class Set
{
public:
    struct Entry {
        std::string key;
        const char* value;
        bool locked = false;
        const Set* nested = nullptr;
    };
    Set(std::initializer_list<Entry> entries);
    Set(const Set&) = delete;
    operator const LumetraAttributes*() const { return &m_set; }

private:
    std::vector<Entry> m_entries;
    std::vector<char*> m_keys, m_values;
    std::vector<uint8_t> m_flags;
    std::vector<LumetraAttributes*> m_nested;
    LumetraAttributes m_set = {};
};

/// Polls a ticket to its end and returns the result.
LumetraResult wait(LumetraNBTicket& ticket);
