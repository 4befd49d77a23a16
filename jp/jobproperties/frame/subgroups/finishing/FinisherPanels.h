// The panels of the finisher that hold no more than their settings. The short form of each is for the booklet
// maker.
#pragma once

#include "FinisherControls.h"

/// The pressure on the spine belongs to one kind of fold, and the crease in the fold to another.
class JPUIFold : public JPFinisherControls
{
public:
    JPUIFold(long session, wxWindow* parent, const KeyValue& subGroup, const Strings& keys,
             FinisherForm form = FinisherForm::Page);
};

class JPUICrease : public JPFinisherControls
{
public:
    JPUICrease(long session, wxWindow* parent, const KeyValue& subGroup, const Strings& keys,
               FinisherForm form = FinisherForm::Page);
};

class JPUISlit : public JPFinisherControls
{
public:
    JPUISlit(long session, wxWindow* parent, const KeyValue& subGroup, const Strings& keys);
};

/// The switch of the trimmer alone, for the booklet maker; the finishing page has JPUISquareFoldTrim.
class JPUITrim : public JPFinisherControls
{
public:
    JPUITrim(long session, wxWindow* parent, const KeyValue& subGroup, const Strings& keys);
};

/// What the trimmer unit does with body and cover of a book. In the booklet maker the unit can be engaged
/// too.
class JPUIFinisherProfile : public JPFinisherControls
{
public:
    JPUIFinisherProfile(long session, wxWindow* parent, const KeyValue& subGroup, const Strings& keys,
                        FinisherForm form = FinisherForm::Page);

    void UpdateUIFromControl(const String& key, wxWindow* source) override;

protected:
    void ApplyRules(JPUIBase& control) override;

private:
    /// In the booklet maker alone.
    JPUIBase* m_engage = nullptr;
};
