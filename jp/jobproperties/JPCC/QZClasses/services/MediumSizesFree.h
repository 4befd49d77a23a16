// While it lives, nothing excludes a medium of the catalog for its size alone: it is taken for sheets that
// need not be as large as the pages, or its family comes in other sizes too.
#pragma once

#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"

class MediumSizesFree
{
public:
    explicit MediumSizesFree(QZControlInfo& model, bool isSet = true) : m_model(model), m_isSet(isSet)
    {
        if (m_isSet) m_model.DisablePaperCatalogPaperConstraints(true);
    }
    ~MediumSizesFree()
    {
        if (m_isSet) m_model.DisablePaperCatalogPaperConstraints(false);
    }
    MediumSizesFree(const MediumSizesFree&) = delete;
    MediumSizesFree& operator=(const MediumSizesFree&) = delete;

private:
    QZControlInfo& m_model;
    const bool m_isSet;
};
