// The library's start and stop of the toolkit inside a host that it does not control.
//
// The toolkit counts its starts: the first one brings it up, the stop that matches it shuts it down. So each
// start needs one stop, which gets the flag that the start filled. The first start belongs to the host's main
// thread; later ones may come from others.
#pragma once

class wxApp;
class wxAppConsole;

/// Without a display `started` becomes false, and all that needs no window works on. The module is not used.
void QZwxInit(void* module, bool& started);
/// Does nothing for a start that failed.
void QZwxTerminate(bool started);

/// A start with the image formats that the windows need.
void InitDLL(void* module);
/// Removes these formats and ends one such start, if one is left.
void CleanDLL();

/// Adds the JPEG and PNG formats where the host has none.
void InitImageHandlers();
/// Removes those that InitImageHandlers added.
void ReleaseImageHandlers();

/// The toolkit's application object in hosts that bring none of their own.
wxAppConsole* wxCreateApp();
wxApp& wxGetApp();

void* GetModuleHandle();
void SetModuleHandle(void* module);
