/*
 * Checks the gallery's scrolling list: where it opens, how cells show their state, how views and
 * previews are reused, and how a won picture flies back to its cell. The tests set the player's
 * data or the catalogue's switches first and then reopen the gallery, since that is when it reads
 * them. The catalogue counts preview requests and releases and can fail or hold them back, which
 * makes retries, leaks and late pictures visible. Cells are looked up again after a reload or a
 * turn, because views are recycled between levels.
 */
#include "core/utils/ApplicationUtils.h"
#include "screens/main/miniature/LevelMiniatureButtonBonus.h"
#include "tests/screens/main/GalleryTest.h"

namespace vellicor::screens {

namespace {

TEST_F(GalleryTest, OpensWithTheRowAboveThePlayersLevelOnTop) {
    struct Case {
        int Completed, LastPlayed, TopRow;
    };
    // With two cells in a row, 15 completed levels put the player in row 7, so row 6 is on top. A
    // last played level other than 0 wins over the count: level 9 is in row 4, which puts row 3 on
    // top even with 40 completed. With 3 completed, row 1 leads to row 0.
    for (const auto [completed, lastPlayed, topRow] : {Case{3, 0, 0}, {15, 0, 6}, {40, 9, 3}}) {
        The<savedata::PlayerData>().SetCompletedLevelsCount(completed);
        The<savedata::PlayerData>().SetLastNotCompleteLevelIndex(lastPlayed);
        tests::UnloadMenuWindows();
        tests::OpenGallery();
        player.Seconds(0.5);
        const Area view = player.Bounds(List().GetScrollView()->Viewport()->GetNode());
        const Area cell = player.Bounds(Ref(Miniature(2 * topRow))->GetNode());
        // There is no room above it for the shadow of the row before.
        EXPECT_THAT(view.MaxY() - cell.MaxY(), testing::AllOf(testing::Ge(0), testing::Lt(cell.height / 30))) << completed;
        EXPECT_NEAR(cell.width, cell.height, 0.01);
        // The left margin of the row equals its right margin.
        EXPECT_NEAR(cell.x, player.ScreenSize().x - player.Bounds(Miniature(2 * topRow + 1)->GetNode()).MaxX(), 0.1);
    }
}

TEST_F(GalleryTest, ShowsEachLevelInItsState) {
    auto begun = Level(5);
    begun->Data->SetPiecesCount(3);
    for (const char* piece : {"a", "b"}) begun->MatchPiece(piece);
    Reopen();
    EXPECT_EQ(StateOf(4), MiniatureViewState::Completed);
    EXPECT_EQ(StateOf(5), MiniatureViewState::Available);
    EXPECT_EQ(StateOf(6), MiniatureViewState::Locked);
    // Labels count from one, so level 5 reads 6. Two of its three pieces are 66.7 percent, which
    // is cut to 66. The completed level 4 shows no number, so 5 must not appear.
    EXPECT_THAT(player.Texts(), testing::IsSupersetOf({"6", "66%", "7"}));
    EXPECT_THAT(player.Texts(), testing::Not(testing::Contains("5")));
}

TEST_F(GalleryTest, AMiniatureGivesWayUnderTheFingerAndRecoversFromADrag) {
    Reopen(20);
    const Ref<Node> cell = Ref(Miniature(20))->GetNode();
    const Ref<Node> look = cell->GetInChildren<MiniatureStateViewBase>()->GetNode();
    const Vec2 place = player.Place(cell.Get());
    player.Press(place);
    player.Seconds(0.2);
    EXPECT_FLOAT_EQ(look->Scale().x, 0.95f);
    // Only the look inside the cell shrinks. The cell keeps its scale, so its place in the row is
    // not affected.
    EXPECT_EQ(cell->Scale(), Vec3(1, 1, 1));
    // The finger leaves its place before it is lifted, so the press ends as a drag, and the look
    // must still recover.
    player.MoveTo(place - Vec2{0, 40});
    player.Release();
    player.Seconds(0.2);
    EXPECT_EQ(look->Scale(), Vec3(1, 1, 1));
}

TEST_F(GalleryTest, ScrollingFarCreatesNoViewsAndKeepsNoPreviews) {
    Reopen(50);
    auto scrollThrough = [&] {
        // Steps of 130 units bring the rows into view one after another instead of jumping past
        // them.
        for (float place = 0; place < List().ScrollSize(); place += 130) List().SetScrollPosition(place);
        return List().GetNode()->Parent()->Parent()->GetAllInChildren<Component>(true).size();
    };
    const size_t components = scrollThrough();
    // The first pass may still create views. The second must manage with those, so the number of
    // components stays the same.
    EXPECT_EQ(scrollThrough(), components);
    EXPECT_LT(App().GetScenes().FindAll<LevelMiniatureView>().size(), 16u);
    EXPECT_LT(catalog->Requests - catalog->Releases, 14);
    tests::UnloadMenuWindows();
    player.Frame();
    // Each preview that was requested has been released once the windows are gone.
    EXPECT_EQ(catalog->Requests, catalog->Releases);
}

TEST_F(GalleryTest, TheBannersScrollAwayFirstAndComeBackFirst) {
    Reopen(20);
    const Rectangle& outer = OnStage<GalleryMainScroll>().OuterContent();
    const float banners = player.Find("Banners")->GetRectangle()->Size().y, start = List().ScrollPosition();
    const Node* cell = Miniature(20)->GetNode();
    auto dragBy = [&](float pixels) {
        const Vec2 from = player.ScreenSize() * 0.5f;
        player.Press(from);
        player.MoveTo(from + Vec2{0, pixels});
        player.Seconds(1);  // so that nothing glides
        player.Release();
    };
    // The layout is 375 points wide, so drags given in points cover the same part of any screen.
    const float before = player.Place(cell).y, pixelsPerPoint = player.ScreenSize().x / 375;

    dragBy(60 * pixelsPerPoint);
    EXPECT_GT(outer.AnchoredPosition().y, 30);
    // The first drag moves only the outer content. The list keeps its own position, and the cell
    // moves on screen just because the content around it does.
    EXPECT_NEAR(List().ScrollPosition(), start, 0.1);
    EXPECT_NEAR(player.Place(cell).y - before, outer.AnchoredPosition().y * pixelsPerPoint, 1);
    dragBy(200 * pixelsPerPoint);
    // The outer scroll stops one unit short of the banners' height, and the rest of the drag goes
    // to the list.
    EXPECT_FLOAT_EQ(outer.AnchoredPosition().y, banners - 1);
    EXPECT_GT(List().ScrollPosition(), start + 50);

    // Hiding and showing lays the screen out again.
    Gallery().Hide(false, false, {});
    Gallery().Show(false, {});
    EXPECT_FLOAT_EQ(outer.AnchoredPosition().y, banners - 1);
    player.Scroll(player.ScreenSize() * 0.5f, 1);
    player.Frames(2);
    EXPECT_LT(outer.AnchoredPosition().y, banners - 10);
    // The list opened some rows down, so it still has a way to go to its own top. The banners are
    // already coming back while it stands at its starting place.
    EXPECT_NEAR(List().ScrollPosition(), start, 0.1);

    // A flick within the banners' way glides on into the list.
    player.Drag(player.ScreenSize() * 0.5f, player.ScreenSize() * 0.5f + Vec2{0, 100 * pixelsPerPoint}, 4);
    player.Seconds(1);
    EXPECT_GT(List().ScrollPosition(), start + 20);
}

TEST_F(GalleryTest, EndsInAnErrorUntilTheCatalogueHasLevels) {
    catalog->RemoteLevels = 0;
    Reopen(12);
    auto retry = [&] {
        // Scrolls far enough to reach the end of the list, where the retry button is.
        player.Scroll(player.ScreenSize() * 0.5f, -50);
        player.TapOnceStill("Retry");
    };
    ApplicationUtils::SetInternetReachability(NetworkReachability::NotReachable);
    retry();
    player.WaitForScreen("no_internet");
    // The request to load more is reported with the number of levels before the missing network
    // is.
    EXPECT_THAT(reports.Take(), testing::StartsWith("gallery_screen load_more 12; no_internet from gallery_screen"));
    player.TapOnceStill("Ok");
    player.Seconds(1);
    EXPECT_FALSE(Miniature(13));  // the short last row, in a view that has shown two levels

    ApplicationUtils::SetInternetReachability(NetworkReachability::ViaLocalNetwork);
    // Both causes are removed, the network and the empty catalogue, so the same button now
    // succeeds and the list ends in ComingSoon.
    catalog->RemoteLevels = 1;
    retry();
    player.WaitFor("ComingSoon");
    EXPECT_TRUE(Miniature(13));
    EXPECT_FALSE(player.TryFind("Retry"));
}

TEST_F(GalleryTest, AFailedPreviewIsTriedFiveTimesAndWaitsForTheNetwork) {
    catalog->FailsPreviews = true;
    Reopen();
    // Holds the first try of each cell. The counter is then cleared, so the numbers below are
    // retries only.
    const int cells = catalog->Requests;
    catalog->Requests = 0;
    const int inSight = static_cast<int>(std::ranges::count_if(player.Shown(), &Node::Get<LevelMiniatureView>));
    // Cells just outside the view may have asked for a preview too, so there can be more first
    // tries than visible cells.
    ASSERT_GE(cells, inSight);
    int tries = 0;
    // The pauses double, and each brings one more try for each visible cell. With the first one
    // that makes five, and a further minute adds none.
    for (double pause : {1, 2, 4, 8}) {
        player.Seconds(pause);
        EXPECT_EQ(catalog->Requests, ++tries * inSight);
    }
    player.Skip(60);
    player.Seconds(1);
    EXPECT_EQ(catalog->Requests, 4 * inSight);
    EXPECT_EQ(StateOf(5), MiniatureViewState::Loading);

    ApplicationUtils::SetInternetReachability(NetworkReachability::NotReachable);
    player.Frame();
    // The reload happens without a network, so even previews that would now succeed are not shown.
    // When the network returns, the cells recover by themselves within two frames.
    Gallery().ReloadGallery();
    catalog->FailsPreviews = false;
    player.Seconds(2);
    EXPECT_EQ(StateOf(5), MiniatureViewState::Loading);
    ApplicationUtils::SetInternetReachability(NetworkReachability::ViaLocalNetwork);
    player.Frames(2);
    EXPECT_EQ(StateOf(5), MiniatureViewState::Available);
}

TEST_F(GalleryTest, AWonPictureFliesHomeOnceEvenIfItsPreviewIsLate) {
    // Held previews leave nothing to fly, so the flight must wait for the delivery instead of
    // being dropped.
    catalog->HoldsPreviews = true;
    ReturnFromWin(5);
    player.Seconds(2);
    EXPECT_FALSE(IsFlying());

    catalog->DeliverPreviews();
    player.Frames(4);
    ASSERT_TRUE(IsFlying());
    // In flight the view hangs under Stage and not in its cell. The handle follows the same node,
    // so its return to the cell can be checked below.
    const Ref<Node> picture = player.Find("Stage/Completed/View");
    const Area cell = player.Bounds(Miniature(5)->GetNode());
    EXPECT_GT(player.Bounds(picture.Get()).width, cell.width * 1.3f);
    const Image& border = *player.Find("Available/View/Border")->Get<Image>();
    player.Seconds(1.2);
    EXPECT_TRUE(picture->IsInside(Miniature(5)->GetNode()));
    EXPECT_NEAR(player.Bounds(picture.Get()).x, cell.x, 0.01);
    EXPECT_NEAR(player.Bounds(picture.Get()).MaxY(), cell.MaxY(), 0.01);
    // The next level's border is still changing colour when the picture lands, and turns white
    // only later.
    EXPECT_NE(border.GetColor(), White);
    player.Seconds(1.4);
    EXPECT_EQ(border.GetColor(), White);

    // A reload must not play the same win again.
    Gallery().ReloadGallery();
    player.Frames(6);
    EXPECT_FALSE(IsFlying());
}

TEST_F(GalleryTest, AViewThatIsRecycledInFlightComesBackInShape) {
    ReturnFromWin(5);
    player.Frames(10);
    ASSERT_TRUE(IsFlying());
    // Reloading in mid-flight recycles the view that has been moved and enlarged. Each
    // neighbouring cell must then have its view back in its upper left corner, with border and
    // glow restored.
    Gallery().ReloadGallery();
    player.Frames(2);
    EXPECT_FALSE(IsFlying());
    for (int index : {4, 5, 6}) {
        const Node* cell = Miniature(index)->GetNode();
        const Area view = player.Bounds(cell->Child(0)->Find("View"));
        EXPECT_NEAR(view.x, player.Bounds(cell).x, 0.01) << index;
        EXPECT_NEAR(view.MaxY(), player.Bounds(cell).MaxY(), 0.01) << index;
    }
    EXPECT_EQ(player.Find("Available/View/Border")->Get<Image>()->GetColor(), White);
    EXPECT_TRUE(player.Find("Available/View/Shadow/Glow")->Get<Image>()->Enabled());
}

TEST_F(GalleryTest, AMysteryCellShowsOnlyItsStatus) {
    Reopen();
    Node* cell = App().GetAssets().Get<Template>("main/miniature/Mystery")->Instantiate(Miniature(5)->GetNode());
    auto& mystery = *cell->Get<LevelMiniatureButtonBonus>();
    // Each state is applied to the same cell, so parts shown by one case must be hidden again by
    // the next. A preview at 99 keeps Progress visible on a completed level, and 100 removes it.
    // An empty state shows none of the parts.
    const std::pair<MiniatureStateData, const char*> cases[] = {
        {{.IsLockedLevel = true}, "Number Status "},
        {{.PreviewProgress = 100, .IsCompletedLevel = true}, "Status "},
        {{.PreviewProgress = 99, .IsCompletedLevel = true}, "Status Progress "},
        {{.PreviewProgress = 100, .IsNextLevel = true}, "Number Play Progress "},
        {{}, ""},
    };
    for (const auto& [state, expected] : cases) {
        mystery.SetData(7);
        mystery.UpdateState(state);
        std::string shown;
        for (std::string part : {"Number", "Status", "Play", "Progress"}) {
            if (cell->Find("View/" + part)->Active()) shown += part + " ";
        }
        EXPECT_EQ(shown, expected);
    }
}

TEST_F(TabletGalleryTest, ATurnRebuildsTheRowsForTheNewWidth) {
    Reopen(20);
    auto isInRowOf = [&](int a, int b) { return Ref(Miniature(a))->GetNode()->Parent() == Miniature(b)->GetNode()->Parent(); };
    EXPECT_TRUE(isInRowOf(18, 20));
    player.Turn();
    player.Seconds(1);
    EXPECT_TRUE(isInRowOf(20, 23));
    // Equal margins show that 20 and 23 are the two ends of their row, so the turned screen has
    // four cells in a row. Before the turn 18 and 20 shared one.
    EXPECT_NEAR(player.Bounds(Miniature(20)->GetNode()).x,
                player.ScreenSize().x - player.Bounds(Miniature(23)->GetNode()).MaxX(), 0.1);
    // The cover must be transparent again once the rows have been rebuilt.
    EXPECT_EQ(OnStage<LibraryFadeAnimation>().Get<Image>()->Alpha(), 0);
}

}  // namespace

}  // namespace vellicor::screens
