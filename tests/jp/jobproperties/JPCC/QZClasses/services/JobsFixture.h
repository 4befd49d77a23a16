// A small press and its jobs, for the tests of whole lists of settings.
#pragma once

#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZControl.h"
#include "tests/jp/core/PrintString.h"
#include "tests/jp/jobproperties/JPCC/QZClasses/ModelFixture.h"

inline constexpr char kPress[] = R"(*PPD-Adobe: "4.3"
*%VYXGroup FPLayout/Layout: ""
*%VYXGroup FPFinishing/Finishing: ""
*%VYXSubGroup FPFinishing|FPPadPrinting/Pads: ""
*OpenUI *PageSize/Page Size: PickOne
*DefaultPageSize: Letter
*PageSize A4/A4: ""
*PageSize Letter/Letter: ""
*CloseUI: *PageSize
*PaperDimension A4/A4: "595.28 841.89"
*PaperDimension Letter/Letter: "612 792"
*CustomPageSize True: ""
*ParamCustomPageSize Width: 1 points 283 936
*ParamCustomPageSize Height: 2 points 420 1382
*OpenUIVYX *QZDuplex/Duplex: PickOne
*%VYXGroupName: "FPLayout"
*%VYXFlags: "Rerip"
*DefaultQZDuplex: False
*QZDuplex False/Off: ""
*QZDuplex TopTop/Book: ""
*QZDuplex TopBottom/Calendar: ""
*CloseUIVYX: *QZDuplex
*OpenUIVYX *QZMediaType/Media: PickOne
*%VYXGroupName: "FPLayout"
*DefaultQZMediaType: Plain
*QZMediaType Plain/Plain: ""
*QZMediaType Heavy/Heavy: ""
*CloseUIVYX: *QZMediaType
*OpenUIVYX *QZRIPBooklet/Booklet: PickOne
*%VYXGroupName: "FPLayout"
*DefaultQZRIPBooklet: False
*QZRIPBooklet False/Off: ""
*QZRIPBooklet TwoUpLeft/Saddle: ""
*CloseUIVYX: *QZRIPBooklet
*OpenUIVYX *QZBookCreep/Creep: PickOne
*%VYXGroupName: "FPLayout"
*%VYXFlags: "ForceSaveBM"
*DefaultQZBookCreep: Off
*QZBookCreep Off/Off: ""
*QZBookCreep On/On: ""
*CloseUIVYX: *QZBookCreep
*OpenUIVYX *QZImageUnit/Unit: PickOne
*%VYXGroupName: "FPLayout"
*DefaultQZImageUnit: Points
*QZImageUnit Inches/Inches: ""
*QZImageUnit MM/Millimeters: ""
*QZImageUnit Points/Points: ""
*CloseUIVYX: *QZImageUnit
*OpenUIVYX *QZTrimTop/Trim: FloatRange
*%VYXGroupName: "FPFinishing"
*%VYXUnit: "MM"
*%VYXPrecision: "2"
*%VYXRange: "0 12.5"
*DefaultQZTrimTop: 0
*CloseUIVYX: *QZTrimTop
*OpenUIVYX *QZPadCover/Pad cover: Boolean
*%VYXGroupName: "FPFinishing|FPPadPrinting"
*DefaultQZPadCover: False
*QZPadCover False/No: ""
*QZPadCover True/Yes: ""
*CloseUIVYX: *QZPadCover
*OpenUIVYX *Notes1/Notes: Note
*%VYXGroupName: "FPFinishing"
*%VYXMaxLength: "20"
*DefaultNotes1: ""
*CloseUIVYX: *Notes1
*%VYXUIConstraints Both: "*QZMediaType Heavy *QZDuplex TopTop"
)";

class Jobs : public testing::Test
{
protected:
    void CreateJobs(int count)
    {
        std::vector<int> jobs;
        for (int job = 0; job < count; ++job) {
            ASSERT_EQ(m_model->CreateJob(), kOk);
            jobs.push_back(job);
        }
        m_model->SetJobSelected(jobs);
    }

    /// As a session does it: `settings` are those of the job itself.
    void Load(int job, KeyValues settings)
    {
        KeyValues mixedMedia;
        const WrittenSettings written = m_model->ConvertJobPropertiesToUI(settings, mixedMedia, false);
        m_model->SetJobProperties(job, settings, mixedMedia, true, written);
    }

    KeyValues Save(int job, bool changedOnly = false)
    {
        KeyValues settings;
        KeyValues mixedMedia;
        EXPECT_EQ(m_model->GetJobProperties(job, settings, mixedMedia, changedOnly, true), kOk);
        m_model->ConvertJobPropertiesFromUI(settings, mixedMedia, job);
        return settings;
    }

    String Shown(const String& keyword) const
    {
        String value = L"no control";
        m_model->GetControlCurrentSetting(keyword, value);
        return value;
    }

    String JobValue(int job, const String& keyword) const
    {
        KeyValue setting(keyword, L"no control");
        m_model->GetJobControlSetting(job, setting);
        return setting.value;
    }

    std::unique_ptr<QZControlInfo> m_model = LoadModel(kPress);
};
