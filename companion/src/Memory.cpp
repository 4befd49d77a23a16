#include "vrok10.h"

#include <cstdlib>

extern "C" {

void* lumetra_calloc(size_t count, size_t size)
{
    return std::calloc(count, size);
}

void lumetra_free(void* block)
{
    std::free(block);
}

void freeStringList(char** list, int count)
{
    for (int i = 0; list && i < count; ++i)
        lumetra_free(list[i]);
    lumetra_free(list);
}

void freeLumetraAttributes(LumetraAttributes* set)
{
    lumetra_free(set);
}

const char* trpc_enum_LumetraResult_get_description(int result)
{
    switch (result) {
        case LUMETRA_OK:
            return "success";
        case LUMETRA_BAD_ARGUMENT:
            return "an argument is missing or not valid";
        case LUMETRA_NOT_FOUND:
            return "not found";
        case LUMETRA_DENIED:
            return "unknown user or wrong password";
        case LUMETRA_DATA:
            return "the server's data cannot be read or written";
        case LUMETRA_NO_CONNECTION:
            return "no connection to the server";
        case LUMETRA_BAD_HANDLE:
            return "not a connection";
        case LUMETRA_NO_TEXT:
            return "no display string";
        case LUMETRA_NO_LOCALE:
            return "no display strings in this locale";
        case LUMETRA_NO_ENCODING:
            return "unknown text encoding";
        case LUMETRA_UNSUPPORTED:
            return "not supported by the server";
        case LUMETRA_RUNNING:
            return "not finished";
        case LUMETRA_TIMEOUT:
            return "no answer in time";
        case LUMETRA_EXISTS:
            return "the name exists already";
        default:
            return "unknown result";
    }
}
}
