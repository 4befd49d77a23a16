// Stands in for the mixed-media panel.
#pragma once

#include "jp/jobproperties/jpmanager/MixedMediaPanel.h"

#include <gmock/gmock.h>

// A test sets expectations on the mocked methods and scripts their answers. Without an action,
// gmock returns false for bool, 0 for int and null for a pointer, so code under test sees each
// edit as refused until a test says otherwise.
class MockPanel : public MixedMediaPanel
{
public:
    MOCK_METHOD(void, SetDialogParent, (wxWindow*), (override));
    MOCK_METHOD(wxWindow*, GetDialogParent, (), (const, override));
    MOCK_METHOD(void, SetPICUIInfo, (const PICUIInfo&), (override));
    // Not mocked: it hands out the member itself, so a reference that a caller keeps shows later
    // changes and must not outlive the mock. SetPICUIInfo does not write that member by default.
    const PICUIInfo& GetPICUIInfo() const override { return request; }
    MOCK_METHOD(void, RestorePICSettings, (), (override));
    MOCK_METHOD(bool, IsPICImpose, (), (const, override));
    MOCK_METHOD(int, GetLastMediaId, (), (const, override));
    MOCK_METHOD(bool, HandleButtons, (enumMMSettingType), (override));
    MOCK_METHOD(bool, EditSetting, (int), (override));
    MOCK_METHOD(bool, EditCover, (enumMMSettingType, int), (override));
    MOCK_METHOD(bool, EditTabAttributes, (const std::vector<int>&), (override));
    MOCK_METHOD(bool, OpenGlobalMediaUI, (wxWindow*), (override));
    MOCK_METHOD(bool, OpenExceptionUI, (wxWindow*), (override));
    MOCK_METHOD(bool, OpenPaperCatalogUI, (wxWindow*, enumMMSettingType, const String&, int*), (override));
    MOCK_METHOD(void, EditMediaSettings, (wxWindow*, const String&), (override));
    MOCK_METHOD(void, EditPadBackCoverMedia, (wxWindow*), (override));
    MOCK_METHOD(void, ShowEntry, (int), (override));
    MOCK_METHOD(enumMMSettingType, GetTypeFromString, (const String&), (const, override));
    // A mocked call leaves reference and pointer arguments as they were. A test that needs output
    // through them must add an action that fills them.
    MOCK_METHOD(int, GetProperties, (enumMMSettingType, Strings&), (override));
    MOCK_METHOD(int, GetConstraintFreeSettings, (enumMMSettingType, KeyValues&, bool), (override));
    MOCK_METHOD(bool, IsMediaAvailable, (const String&), (override));
    MOCK_METHOD(int, SetPreType, (enumMMSettingType), (override));
    MOCK_METHOD(bool, AddMediaRanges, (const String&, const String&, int*), (override));
    MOCK_METHOD(bool, SetMMSetting, (const KeyValues&, int), (override));
    MOCK_METHOD(bool, GetEntryToolTip, (int, const String&, String&), (override));
    MOCK_METHOD(bool, SetCoversOn, (bool), (override));
    MOCK_METHOD(bool, SetCoversDefined, (int, int), (override));
    MOCK_METHOD(bool, GetCoversDefined, (int*, int*), (override));

    // Fill this before the code under test calls GetPICUIInfo.
    PICUIInfo request;
};
