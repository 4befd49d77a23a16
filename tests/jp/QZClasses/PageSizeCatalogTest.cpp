/*
 * Checks what a printer model does with page sizes when its server has a catalog of them, and how
 * it moves a page size to other keywords that the server names. A small printer description and
 * five catalog entries cover each mix of published, withdrawn and custom. Whole jobs, written as
 * one line of text, are run through the model, which changes the settings in place, and the text
 * that comes out is compared.
 */
#include "../core/PrintString.h"
#include "ModelFixture.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace
{
// Gone is a size of the printer that the catalog does not know, while Card is in the catalog
// alone. The custom range, 283 to 936 by 420 to 1382 points, has room for the 500 by 700 of Old.
constexpr char kPrinter[] = R"(*PPD-Adobe: "4.3"
*OpenUI *PageSize/Page Size: PickOne
*DefaultPageSize: Letter
*PageSize Letter/Letter: ""
*PageSize Old/Old: ""
*PageSize Gone/Gone: ""
*PageSize OldCard/Old card: ""
*CloseUI: *PageSize
*CustomPageSize True: ""
*ParamCustomPageSize Width: 1 points 283 936
*ParamCustomPageSize Height: 2 points 420 1382
)";

// The catalog notes what is withdrawn, not what is published, so the flag is turned round here.
KeyValues Entry(const wchar_t* dimension, bool published, bool custom)
{
    return {
        {L"Name",           L"Name"                       },
        {L"PaperDimension", dimension                     },
        {L"bUnpublish",     published ? L"False" : L"True"},
        {L"bCustom",        custom ? L"True" : L"False"   }
    };
}

/// Old sizes are no longer published; cards are custom sizes.
std::unique_ptr<QZControlInfo> LoadWithCatalog(CTRL_SCOPE scope = SCOPE_APPLICATION)
{
    auto model = LoadModel(kPrinter, scope);
    model->m_sizeCatalogInUse = true;
    model->SetSizeCatalogData({
        {L"Letter",         Entry(L"612 792", true,  false)},
        {L"Old",            Entry(L"500 700", false, false)},
        {L"Card",           Entry(L"300 450", true,  true) },
        {L"OldCard",        Entry(L"310 460", false, true) },
        {L"SameAsPageSize", Entry(L"",        true,  false)},
    });
    return model;
}

/// "key=value key=value"
String Text(const KeyValues& settings)
{
    // A bar parts the settings, since a value such as 500 700 has a space in it. The order is
    // kept, so an expected text also fixes where a new setting is put.
    String text;
    for (const KeyValue& setting : settings)
        text += (text.empty() ? L"" : L"|") + setting.key + L"=" + setting.value;
    return text;
}

KeyValues Pairs(const String& text)
{
    KeyValues pairs;
    // The 0 turns off the escape character of wxSplit. A second equals sign would stay in the
    // value.
    for (const wxString& pair : wxSplit(text, '|', 0))
        pairs.emplace_back(pair.BeforeFirst('='), pair.AfterFirst('='));
    return pairs;
}
}  // namespace

TEST(PageSizeCatalog, IsOnlyAskedWhereTheServerHasOne)
{
    const auto model = LoadWithCatalog();
    EXPECT_EQ(model->GetPaperDimensionFromSizeCatalog(L"Old"), L"500 700");
    // The entries stay loaded, but with the switch off the model answers as if it had none: even
    // Letter no longer counts as published.
    model->m_sizeCatalogInUse = false;
    EXPECT_EQ(model->GetPaperDimensionFromSizeCatalog(L"Old"), L"");
    EXPECT_FALSE(model->IsSizeCatalogCustom(L"Nothing"));
    EXPECT_FALSE(model->IsSizeCatalogPublished(L"Letter"));

    // Three of the five entries are published. The driver gets three sizes with SameAsPageSize in
    // front, the application two with Card in front.
    for (const CTRL_SCOPE scope : {SCOPE_DRIVER, SCOPE_APPLICATION}) {
        KeyValues sizes;
        LoadWithCatalog(scope)->GetPaperSizeKeysValuesFromSizeCatalog(sizes, true);
        EXPECT_EQ(sizes.size(), scope == SCOPE_DRIVER ? 3u : 2u);
        EXPECT_EQ(sizes[0].key, scope == SCOPE_DRIVER ? L"SameAsPageSize" : L"Card");
    }
}

TEST(PageSizeCatalog, AnUnpublishedPageSizeBecomesACustomSize)
{
    // kOk means that the size was replaced, kFailed that it was left as it is. Gone is kept as
    // well: it has no catalog entry, and no medium here could give a dimension instead.
    const struct {
        const wchar_t* size;
        int result;
        const wchar_t* repaired;
    } cases[] = {
        {L"Letter",          kFailed, L"Letter"         },
        {L"CustomPageSize0", kFailed, L"CustomPageSize0"},
        {L"Gone",            kFailed, L"Gone"           },
        {L"Old",             kOk,     L"CustomPageSize0"},
    };
    for (const auto& row : cases) {
        // A repair changes the model, so each row needs a new one.
        const auto model = LoadWithCatalog();
        model->SetControlSetting(Key::PageSize, row.size);
        EXPECT_EQ(model->ValidateAndHandlePageSize(), row.result) << row.size;
        String size;
        model->GetControlCurrentSetting(Key::PageSize, size);
        EXPECT_EQ(size, row.repaired);
        const bool repaired = row.result == kOk;
        // The 500 700 of the catalog comes back with two decimals; without a repair the custom
        // size has the measures of Letter.
        EXPECT_EQ(model->GetCustomPageSizeSetting(-1), repaired ? L"500.00 700.00" : L"612.00 792.00");
    }
}

TEST(PageSizeCatalog, JobsKeepTheirSizeWhenTheCatalogChanges)
{
    // A dimension that the job brings wins over the catalog: OldCard with 1 2 stays 1 2, and gets
    // 310 460 only where the job says False. Card is compared by number, so 300.00 450.00 equals
    // 300 450 and the name stays, while 1 2 makes it a custom size. Gone can be rescued because
    // the job holds its dimension. The plain page size in the last row is not touched by this
    // call.
    const struct {
        const wchar_t* job;
        const wchar_t* expected;
    } cases[] = {
        {L"*QZUserPageSize=Letter",                                 L"*QZUserPageSize=Letter"                                         },
        {L"*QZUserPageSize=customuserpagesize0",                    L"*QZUserPageSize=customuserpagesize0"                            },
        {L"*QZUserPageSize=Gone|*CustomUserPageSize=1 2",
         L"*QZUserPageSize=CustomUserPageSize0|*CustomUserPageSize=1 2"                                                               },
        {L"*QZUserPageSize=Old",                                    L"*QZUserPageSize=CustomUserPageSize0|*CustomUserPageSize=500 700"},
        {L"*QZUserPageSize=OldCard|*CustomUserPageSize=1 2",
         L"*QZUserPageSize=CustomUserPageSize0|*CustomUserPageSize=1 2"                                                               },
        {L"*QZUserPageSize=OldCard|*CustomUserPageSize=False",
         L"*QZUserPageSize=CustomUserPageSize0|*CustomUserPageSize=310 460"                                                           },
        {L"*QZUserPageSize=Card|*CustomUserPageSize=300.00 450.00",
         L"*QZUserPageSize=Card|*CustomUserPageSize=False"                                                                            },
        {L"*QZUserPageSize=Card|*CustomUserPageSize=False",
         L"*QZUserPageSize=Card|*CustomUserPageSize=False"                                                                            },
        {L"*QZUserPageSize=Card|*CustomUserPageSize=1 2",
         L"*QZUserPageSize=CustomUserPageSize0|*CustomUserPageSize=1 2"                                                               },
        {L"*PageSize=Old",                                          L"*PageSize=Old"                                                  },
    };
    const auto model = LoadWithCatalog();
    for (const auto& row : cases) {
        KeyValues settings = Pairs(row.job);
        model->ValidateAndHandleSizeCatalogSetting(settings);
        EXPECT_EQ(Text(settings), row.expected) << row.job;
    }
}

TEST(PageSizeCatalog, PrintSizesAreKeptToo)
{
    // A key without its star gets a partner without one, as the third row shows. Old takes 500 700
    // from the catalog, while a dimension of the job is kept even for Gone, which the catalog
    // lacks.
    const struct {
        const wchar_t* job;
        const wchar_t* expected;
    } cases[] = {
        {L"*QZPrintSize=Card",                         L"*QZPrintSize=Card"                                    },
        {L"*QZPrintSize=Old",                          L"*QZPrintSize=CustomPrintSize|*CustomPrintSize=500 700"},
        {L"QZPrintSize=Old|CustomPrintSize=False",     L"QZPrintSize=CustomPrintSize|CustomPrintSize=500 700"  },
        {L"*QZPrintSize=OldCard|*CustomPrintSize=1 2", L"*QZPrintSize=CustomPrintSize|*CustomPrintSize=1 2"    },
        {L"*QZPrintSize=Gone|*CustomPrintSize=1 2",    L"*QZPrintSize=CustomPrintSize|*CustomPrintSize=1 2"    },
    };
    const auto model = LoadWithCatalog();
    // The first try is made before the server names QZPrintSize, so even a withdrawn size must
    // pass unchanged.
    KeyValues settings = Pairs(L"*QZPrintSize=Old");
    model->ValidateAndHandleSizeCatalogSettingEx(settings);
    EXPECT_EQ(Text(settings), L"*QZPrintSize=Old") << "the server did not ask for print sizes";

    model->m_outputPaperSizeKeys = L"QZPrintSize";
    for (const auto& row : cases) {
        settings = Pairs(row.job);
        model->ValidateAndHandleSizeCatalogSettingEx(settings);
        EXPECT_EQ(Text(settings), row.expected) << row.job;
    }
}

TEST(OutputPaperSizeKeys, TheServerNamesTheKeywordsOfThePageSize)
{
    constexpr wchar_t kA4[] = L"*PageSize=A4|*CustomPageSize=False";
    constexpr wchar_t kCustom[] = L"*PageSize=CustomPageSize0|*CustomPageSize=1 2";
    // An empty wish, or a NO in it in either case, leaves the job as it is. Otherwise the page
    // size moves to each keyword in the order named, and the old keys go, unless keepPageSize, the
    // driver scope, a QZImposeTemplate or PageSize among the keywords keeps them. A print size
    // already in the job wins, so A3 stays and A4 is dropped. CustomPageSize0 becomes
    // CustomPrintSize for one keyword but CustomUserPageSize0 for the other. Without a page size,
    // QZUserPageSize is the source.
    const struct {
        const wchar_t* wanted;
        String job;
        String expected;
        bool keepPageSize = false;
        CTRL_SCOPE scope = SCOPE_APPLICATION;
    } cases[] = {
        {L"",                                  kA4,                                                  kA4                                                     },
        {L"NO",                                kA4,                                                  kA4                                                     },
        {L"QZPrintSize:NO",                    kA4,                                                  kA4                                                     },
        {L"no",                                kA4,                                                  kA4                                                     },
        {L"QZPrintSize",                       L"*QZDuplex=False",                                   L"*QZDuplex=False"                                      },
        {L"QZPrintSize",                       kA4,                                                  L"*QZPrintSize=A4|*CustomPrintSize=False"               },
        {L"QZPrintSize",                       String(kA4) + L"|*QZUserPageSize=A4|*QZPrintSize=A3", L"*QZPrintSize=A3"                                      },
        {L"QZPrintSize",                       kA4,                                                  String(kA4) + L"|*QZPrintSize=A4|*CustomPrintSize=False", true},
        {L"QZPrintSize",                                    kA4,                                                                           String(kA4) + L"|*QZPrintSize=A4|*CustomPrintSize=False",                                                                                             false, SCOPE_DRIVER},
        {L"QZPrintSize",                               L"*QZImposeTemplate=T|*PageSize=A4",
         L"*QZImposeTemplate=T|*PageSize=A4|*QZPrintSize=A4"                                  },
        {L"PageSize:QZPrintSize",kA4,                                        String(kA4) + L"|*QZPrintSize=A4|*CustomPrintSize=False"                                                             },
        {L"QZPrintSize:QZUserPageSize",                                                               kCustom,
         L"*QZPrintSize=CustomPrintSize|*CustomPrintSize=1 2|*QZUserPageSize=CustomUserPageSize0|"
         L"*CustomUserPageSize=1 2"              },
        {L"QZPrintSize",L"*QZUserPageSize=customuserpagesize0|*CustomUserPageSize=1 2",
         L"*QZPrintSize=CustomPrintSize|*CustomPrintSize=1 2"                                                                                                          },
    };
    for (const auto& row : cases) {
        const auto model = NewModel(row.scope);
        model->m_outputPaperSizeKeys = row.wanted;
        KeyValues settings = Pairs(row.job);
        model->GetSettingsWithOutputPaperSizeKey(settings, row.keepPageSize);
        EXPECT_EQ(Text(settings), row.expected) << row.wanted << ": " << row.job;
    }
}

TEST(OutputPaperSizeKeys, ThePageSizeComesBackFromThePrintSize)
{
    // The print size wins over the page size, so A3 becomes A4, and CustomPageSize is set to False
    // to match. A custom print size gets the numbered name that page sizes use, with its 1 2
    // copied. A job without a print size is not touched.
    const struct {
        const wchar_t* job;
        const wchar_t* expected;
    } cases[] = {
        {L"*QZPrintSize=A4|*PageSize=A3",                      L"*QZPrintSize=A4|*PageSize=A4|*CustomPageSize=False"},
        {L"*QZPrintSize=CustomPrintSize|*CustomPrintSize=1 2",
         L"*QZPrintSize=CustomPrintSize|*CustomPrintSize=1 2|*CustomPageSize=1 2|*PageSize=CustomPageSize0"         },
        {L"*PageSize=A3",                                      L"*PageSize=A3"                                      },
    };
    const auto model = NewModel();
    model->m_outputPaperSizeKeys = L"QZPrintSize";
    for (const auto& row : cases) {
        KeyValues settings = Pairs(row.job);
        model->GetSettingsWithPageSizeAndOutputPaperSizeKey(settings, false);
        EXPECT_EQ(Text(settings), row.expected);
    }
}
