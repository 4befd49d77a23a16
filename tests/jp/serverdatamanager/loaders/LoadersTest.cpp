/*
 * Checks that the plug-in module is found through the folder set for it, and takes the older
 * session interface from its start to its end against a sample server. Both tests steer the code
 * through environment variables of the whole process.
 */
#include "jp/serverdatamanager/loaders/CJP2LoaderWrapper.h"
#include "jp/serverdatamanager/loaders/CJPW1_0.h"
#include "jp/serverdatamanager/loaders/CSDMDLLWrapper.h"
#include "tests/SampleServer.h"

#include <gtest/gtest.h>
#include <vyxjp/jpw.h>

namespace fs = std::filesystem;

TEST(Loaders, TheModuleIsNeverTakenFromTheCurrentFolder)
{
    const Scratch folder;
    const fs::path former = fs::current_path();
    // The module lies in the current folder and the plug-in folder does not exist, so a loader
    // that searched the current folder would succeed here.
    fs::create_directory(folder.path / "lib");
    fs::create_symlink(JP_LIBRARY, folder.path / "lib/jpwx1_1.so");
    fs::current_path(folder.path / "lib");
    setenv("VYX_PLUGIN_DIR", (folder.path / "none").c_str(), 1);
    CSDMDLLWrapper wrapper;
    fs::current_path(former);
    EXPECT_EQ(wrapper.SDMTerminate(nullptr), kFunctionNotLoaded);

    // The same wrapper can load once the right folder is named. The null handle is then refused by
    // the module itself, hence the other error code.
    setenv("VYX_PLUGIN_DIR", folder.path.c_str(), 1);
    ASSERT_TRUE(wrapper.Load());
    EXPECT_EQ(wrapper.SDMTerminate(nullptr), SDM_ERR_ARGUMENT);
}

TEST(Loaders, TheOlderSessionConnectsAndHandsItsJobsIn)
{
    unsetenv("DISPLAY");
    unsetenv("WAYLAND_DISPLAY");
    const Scratch home;
    for (const char* name : {"XDG_DATA_HOME", "XDG_CONFIG_HOME", "XDG_CACHE_HOME"})
        setenv(name, home.path.c_str(), 1);
    const SampleServer server;
    CJPW1_0 session;
    // A failed start must leave the session able to start again.
    EXPECT_NE(session.BeginSession(L"<JPData><Configuration ServerIPAddress='nowhere'/></JPData>"), 0);
    ASSERT_EQ(session.BeginSession(
                  L"<JPData><Configuration ServerIPAddress='sample' UserID='me' "
                  L"PropertiesReadFromServer='true'/><L><JobProperties JobID='101'/></L></JPData>"),
              0);
    int status = 0;
    const wchar_t* result = nullptr;
    EXPECT_EQ(session.OpenUI(nullptr, 0, &status, &result), JPW_JOB_FAILED);  // for want of a display

    unsigned long jobs = 0;
    // The job from the XML is counted although no window could open.
    EXPECT_EQ(CJP2LoaderWrapper::GetInstance().JP11_GetJobCount(nullptr, &jobs), JP_OK);
    EXPECT_EQ(jobs, 1u);
    session.EndSession();
    SDMDllEnd();
}
