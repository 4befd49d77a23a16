// What the small module that stands in for the library offers its test hosts.
#pragma once

#include <dlfcn.h>
#include <stdio.h>

typedef struct DialogModule {
    int (*start)(void); /* 0 without a display */
    void (*stop)(void);
    /* Shows a dialog that ends by itself with this result. */
    int (*show_dialog)(void* parent, int result);
    /* Runs a program that ends with this code. */
    int (*run_program)(int code);
    void* (*parent_for)(void* handle);
} DialogModule;

/* Fills the table; the handle is for dlclose. */
static inline void* load_module(const char* file, DialogModule* module)
{
    void* handle = dlopen(file, RTLD_NOW | RTLD_LOCAL);
    const DialogModule* (*get)(void) = 0;
    if (handle) *(void**)&get = dlsym(handle, "GetDialogModule");
    if (get)
        *module = *get();
    else
        fprintf(stderr, "%s\n", dlerror());
    return get ? handle : 0;
}

/* Hosts answer the number of the first check that failed. */
#define CHECK(number, condition)                                   \
    do {                                                           \
        if (!(condition)) {                                        \
            fprintf(stderr, "check %d: %s\n", number, #condition); \
            return number;                                         \
        }                                                          \
    } while (0)
