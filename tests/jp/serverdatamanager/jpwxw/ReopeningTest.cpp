// A model keeps its paper catalog from one window to the next, and yet no window shows stale data.

#include "HostFixture.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/serverdatamanager/jpwxw/sessions/HostSessions.h"
#include "jp/serverdatamanager/qzsdm/api/FuncList.h"
#include "jp/serverdatamanager/qzsdm/data/CSDMDataXMLReader.h"
#include "tests/ThickCard.h"

using testing::Contains;
using testing::Not;

namespace
{
// Each test opens windows one after another on one session and edits the server's JSON files
// between them. What a later window shows then tells whether the model reused what it kept or took
// up the change.
class Reopening : public HostTest
{
protected:
    /// What `look` finds in the model of the next window.
    template <typename Look>
    auto InWindow(Look look)
    {
        // Connecting once per test matters: a fresh session for each window would leave nothing
        // kept to look at.
        if (!session) session = Connect();
        // Takes the return type of `look` and starts out value-initialized, so a window that never
        // calls back yields an empty list, 0 or false.
        decltype(look(std::declval<QZControlInfo&>())) found{};
        window.user = [&](JPUISession& ui) {
            found = look(ui.GetModel());
            return false;
        };
        // The callback runs inside this call, so `found` is filled by the time it returns. An
        // ASSERT would not compile here, because the function returns a value.
        EXPECT_EQ(Open(session, Jobs({L"101"})), 0);
        return found;
    }

    Strings Media()
    {
        return InWindow([](QZControlInfo& model) {
            Strings keys;
            model.GetControlOptionKeys(Key::QZPCMID, keys);
            return keys;
        });
    }

    // Reads the media through the C interface with a UI session of its own, for servers that are
    // not behind the fixture's window. The keys are copied out before the slot is deleted.
    static Strings MediaOf(void* jpServer)
    {
        int slot = kNoSlot;
        EXPECT_EQ(JP1_1BeginUISession(jpServer, nullptr, JP_SCOPE_APPLICATION, &slot), JP_OK);
        Strings keys;
        GetControlData(slot)->GetModel().GetControlOptionKeys(Key::QZPCMID, keys);
        JP1_1DeleteUISession(slot);
        return keys;
    }

    void* session = nullptr;
};
}  // namespace

TEST_F(Reopening, AnUnchangedCatalogIsNotLoadedAgainButLosesTheUsersOrder)
{
    const Strings media = Media();
    // Sorting and renaming leave two traces in the model. The next window must have lost the first
    // and kept the second: a catalog loaded again would bring back the server's name for 11.
    InWindow([](QZControlInfo& model) {
        model.UpdatePaperCatalogSortItems({3, 0});
        return model.SetControlOptionName(Key::QZPCMID, L"11", L"Marked");
    });
    const String name = InWindow([](QZControlInfo& model) {
        EXPECT_FALSE(model.IsPaperCatalogSorted());
        String text;
        model.GetControlOptionName(Key::QZPCMID, L"11", text);
        return text;
    });
    EXPECT_EQ(name, L"Marked");
    // Compares the order as well as the keys, so a leftover of the user's sorting would fail here.
    EXPECT_EQ(Media(), media);
}

TEST_F(Reopening, TheKeptMediaKeepTheirConflicts)
{
    ThickenCard(server);
    server.Set("jobs.json", "/101/attributes/QZDuplex", R"("TopTop")");
    server.Set("jobs.json", "/101/attributes/QZStapler", R"("2Left")");
    const auto blocked = [](QZControlInfo& model) {
        Strings all, found;
        model.GetControlOptionKeys(Key::QZPCMID, all);
        for (const String& medium : all) {
            bool constrained = false;
            model.IsControlOptionConstrained({Key::QZPCMID, medium}, constrained);
            if (constrained) found.push_back(medium);
        }
        return found;
    };
    const Strings first = InWindow(blocked);
    EXPECT_THAT(first, testing::AllOf(Contains(L"21"), Contains(L"31"), Not(Contains(L"11"))))
        << "by size and by weight";
    // The first window works on freshly loaded media, these two on kept ones. The third shows that
    // reopening with kept media does not itself drop the conflicts.
    EXPECT_EQ(InWindow(blocked), first);
    EXPECT_EQ(InWindow(blocked), first);
}

TEST_F(Reopening, AChangedCatalogShows)
{
    EXPECT_THAT(Media(), Contains(L"12"));
    // Index 1 is the second entry, medium 12, which becomes 14. The second pass of the loop would
    // catch a return to the older kept catalog.
    server.Set("catalog.json", "/entries/1/id", "14");
    for (int opening = 0; opening < 2; ++opening)
        EXPECT_THAT(Media(), testing::AllOf(Contains(L"14"), Not(Contains(L"12"))));
    server.Set("catalog.json", "/entries", "[]");
    // An empty catalog still leaves one key, "-1", rather than an empty list.
    EXPECT_EQ(Media(), Strings{L"-1"});
}

TEST_F(Reopening, AChangedTrayShows)
{
    const auto picture = [](QZControlInfo& model) { return model.GetPCTrayBitmapId(L"21"); };
    const int nearlyEmpty = InWindow(picture);
    server.Set("trays.json", "/1/level", "90");
    const int nearlyFull = InWindow(picture);
    EXPECT_NE(nearlyFull, nearlyEmpty);
    server.Write("trays.json", "[]");
    // Without trays the medium gets a third picture, so neither of the earlier levels may linger.
    EXPECT_THAT(InWindow(picture), testing::AllOf(Not(nearlyFull), Not(nearlyEmpty)));
}

TEST_F(Reopening, ColorantsThatComeBackCanBeDoneWithout)
{
    const auto colorants = [](QZControlInfo& model) {
        Strings keys;
        model.GetControlOptionKeys(Key::QZProcessNColorants, keys);
        return keys;
    };
    const Strings all = InWindow(colorants);
    EXPECT_THAT(all, testing::ElementsAre("None", "CMYKOrange"));
    const std::string color = server.Read("color.json");
    server.Patch("color.json", R"({"lists": {"NCOLOR.PROFILES": ["CMYK"]}})");
    // With CMYK as the sole profile even "None" goes. The last check therefore needs "None" to
    // come back along with the colorant.
    EXPECT_THAT(InWindow(colorants), testing::IsEmpty());
    server.Write("color.json", color);
    EXPECT_EQ(InWindow(colorants), all);
}

TEST_F(Reopening, WithoutSpotColorGroupsOfTheServerThoseOfTheDescriptionAreOffered)
{
    const auto groups = [](QZControlInfo& model) {
        Strings names;
        model.GetControlOptionNames(Key::QZSpotPriority, names);
        return names;
    };
    const std::string color = server.Read("color.json");
    const Strings all = InWindow(groups);
    EXPECT_THAT(all, testing::ElementsAre("Default", "Shop colors", "Customer colors"));
    server.Patch("color.json", R"({"lists": {"SPOT.PRIORITIES": []}})");
    EXPECT_THAT(InWindow(groups), testing::ElementsAre("Default", "Group 1", "Group 2"));
    server.Write("color.json", color);
    EXPECT_EQ(InWindow(groups), all);
}

TEST_F(Reopening, AMediumComesAndGoesWithTheServerOptionThatItNeeds)
{
    // The "-" appends to the array. Medium 12 now depends on "Register marks", and from here on
    // just resources.json changes, so the kept catalog must be matched against the server's
    // options at each opening.
    server.Set("catalog.json", "/ppd_keys/-", R"("QZControlBar")");
    server.Set("catalog.json", "/entries/1/ppd/QZControlBar", R"("Register marks")");
    const std::string resources = server.Read("resources.json");
    EXPECT_THAT(Media(), Contains(L"12"));
    server.Patch("resources.json", R"({"controlbar": {"Register marks": null}})");
    EXPECT_THAT(Media(), Not(Contains(L"12")));
    server.Write("resources.json", resources);
    EXPECT_THAT(Media(), Contains(L"12"));
}

TEST_F(Reopening, AHostThatIsToldOfNewDataCannotEndWhatIsOpening)
{
    session = Connect();
    SDMFuncList table{};
    table.nVersion = SDM_FUNCLIST_VERSION;
    SDMFillFuncList(HostSessions::Find(session)->GetSDM(), table);
    void* models = nullptr;
    ASSERT_EQ(JP1_1BeginSession(&table, &models), JP_OK);
    // Static, because a lambda has to be free of captures to convert to the plain function pointer
    // that the table takes.
    static std::vector<long> results;
    const auto end = [](void* user, const wchar_t*) -> long {
        return results.push_back(JP1_1EndSession(*static_cast<void**>(user))), 0;
    };
    table.RegisterServerDataCallback(table.pOwner, end, &models);
    MediaOf(models);
    // One element means that the callback ran once, while the UI session was being opened, and
    // that ending the session from within it was refused.
    EXPECT_THAT(results, testing::ElementsAre(JP_FAILED));
    // The callback holds the address of the local `models`, so it is taken out before that
    // variable goes away. Ending the session outside the callback then succeeds.
    table.RegisterServerDataCallback(table.pOwner, nullptr, nullptr);
    EXPECT_EQ(JP1_1EndSession(models), JP_OK);
}

TEST_F(Reopening, NewDataReachAHostsOwnCallbackAndEveryServerOfTheTable)
{
    // Creates the session that the table is filled from and lets the model load the catalog, so
    // that the later edit arrives as a change.
    Media();
    SDMFuncList table{};
    table.nVersion = SDM_FUNCLIST_VERSION;
    SDMFillFuncList(HostSessions::Find(session)->GetSDM(), table);
    static CSDMData delivered;
    const auto keep = [](void*, const wchar_t* text) -> long {
        return CSDMDataXMLReader(delivered).ReadXML(text);
    };
    table.RegisterServerDataCallback(table.pOwner, keep, nullptr);
    void* second = nullptr;
    ASSERT_EQ(JP1_1BeginSession(&table, &second), JP_OK);

    server.Set("catalog.json", "/ppd_keys/-", R"("QZControlBar")");
    // No such control bar exists on the server, so medium 12 must vanish from the window's model
    // and from the second server's. The host still receives all 8 entries, the hidden one
    // included.
    server.Set("catalog.json", "/entries/1/ppd/QZControlBar", R"("Nowhere")");
    EXPECT_THAT(Media(), Not(Contains(L"12")));
    EXPECT_EQ(delivered.m_mapPCData->size(), 8u) << "the whole catalog";
    EXPECT_THAT(MediaOf(second), Not(Contains(L"12")));

    EXPECT_EQ(JP1_1EndSession(second), JP_OK);
    // Emptied so that the count of 8 below can come only from a new delivery, made after the
    // second server has ended.
    delivered = {};
    server.Set("catalog.json", "/entries/1/ppd/QZControlBar", R"("Register marks")");
    EXPECT_THAT(Media(), Contains(L"12"));
    EXPECT_EQ(delivered.m_mapPCData->size(), 8u) << "the host still listens";
}
