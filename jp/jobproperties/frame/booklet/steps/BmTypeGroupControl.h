// "Start": the type of the booklet, and the edge at which it is bound.
#pragma once

#include "BookletStep.h"
#include "jp/jobproperties/JPCC/QZClasses/services/BookletType.h"

class BindingCells;

class BmTypeGroupControl : public BookletStep
{
public:
    BmTypeGroupControl(long session, wxWindow* parent);

    void ShowUIs() override;

private:
    JPUIBase* AddType();
    void SetBinding(BindingEdge edge);

    const OfferedBooklets m_offers;
    JPUIBase* m_type = nullptr;
    /// Older booklet makers ask for it here.
    JPUIBase* m_cover = nullptr;
    BindingCells* m_cells = nullptr;
};
