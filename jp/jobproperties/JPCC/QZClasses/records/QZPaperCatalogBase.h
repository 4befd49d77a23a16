// The paper catalog as the model sees it.
#pragma once

class QZPaperCatalogBase
{
public:
    virtual ~QZPaperCatalogBase() = default;
};
