/*
 * Boots the game from the five-pictures scenario, swaps the level catalogue and two analytics
 * senders for test ones, and gives tests short ways to the gallery's live objects. What those
 * senders receive is written as text into one shared diary, so a whole sequence of events can be
 * compared as one string. The constructor unloads the menu and does not open it again, so a test
 * calls Reopen or ReturnFromWin before it looks for the window, the list or a miniature.
 */
#pragma once

#include <gmock/gmock.h>

#include "app/analytics/EventsSenders.h"
#include "app/analytics/IThumbnailEventsSender.h"
#include "engine/Scenes.h"
#include "levels/model/LevelModel.h"
#include "levels/model/MainModel.h"
#include "savedata/player/PlayerData.h"
#include "screens/main/MainWindowController.h"
#include "tests/support/Game.h"
#include "tests/support/LongCatalog.h"

namespace vellicor::screens {

// What the parts of a test say, in order.
struct Diary {
    std::string Text;

    // Every entry ends in "; ", so "a" and "b" read "a; b; " and expected strings need the
    // trailing space.
    void Note(const std::string& entry) { Text += entry + "; "; }
    // Empties the text as it returns it, so the next check sees only what came later.
    std::string Take() { return std::exchange(Text, {}); }
};

// The shipped gallery of a player who has finished five pictures. A test changes what it needs, then calls Reopen.
struct GalleryTest : testing::Test {
    struct Screens : app::IScreenEventsSender {
        // Dereferenced without a check, so it has to be set right after binding.
        Diary* Heard = nullptr;
        void SendDisplay(const std::string& screen, const std::string& from) override {
            Heard->Note(screen + " from " + from);
        }
        void SendAction(const std::string& screen, const std::string& action, int count) override {
            Heard->Note(screen + " " + action + " " + std::to_string(count));
        }
    };
    struct Thumbnails : app::IThumbnailEventsSender {
        Diary* Heard = nullptr;
        void SendTap(const std::string& type, const std::string& loaded, int) override { Heard->Note(type + " " + loaded); }
        void SendActionList(const std::string& action) override { Heard->Note(action); }
    };

    // The senders write to reports; diary is left to a test's own parts. Both are declared before
    // player and so outlive it, along with anything that still writes while the game shuts down.
    Diary reports, diary;
    tests::GamePlayer player;
    Ref<tests::LongCatalog> catalog;

    explicit GalleryTest(const char* device = "phone")
        : player({.Scenario = "five-pictures", .Device = device, .Scale = 0.25f}) {
        player.WaitForScreen("gallery_screen");
        tests::UnloadMenuWindows();
        catalog = tests::LongCatalog::Install(87);
        Bind<app::IScreenEventsSender, Screens>()->Heard = &reports;
        Bind<app::IThumbnailEventsSender, Thumbnails>()->Heard = &reports;
    }

    template <class Interface, class T>
    static T* Bind() {
        auto service = std::make_shared<T>();
        tests::ReplaceService<Interface>(service);
        // The caller gets a borrowed pointer: the local shared pointer ends here, and the
        // registration has to keep the object alive.
        return service.get();
    }
    template <class T>
    static T& The() {
        return *ProjectContext::GetInstance<T>();
    }
    template <class T>
    static T& OnStage() {
        return *Ref(App().GetScenes().Find<T>());
    }

    void Reopen(int completed = 5) {
        tests::UnloadMenuWindows();
        // Set while no menu exists, so the gallery opened next starts from this count.
        The<savedata::PlayerData>().SetCompletedLevelsCount(completed);
        tests::OpenGallery();
        player.Seconds(0.7);
        // Drops the events of the opening itself. The diary is not emptied.
        reports.Take();
    }
    static MainWindowController& Gallery() {
        // Throws std::bad_cast if another window is on top.
        return dynamic_cast<MainWindowController&>(*The<ui::WindowsManager>().GetTop());
    }
    static VellicorScroller& List() { return OnStage<VellicorScroller>(); }
    static std::shared_ptr<levels::LevelModel> Level(int index) {
        return The<levels::MainModel>().GetLevels().TryGetLevelModelByGeneralIndex(index);
    }
    // Returns null if the level is out of sight.
    static LevelMiniatureView* Miniature(int index) {
        for (auto* view : App().GetScenes().FindAll<LevelMiniatureView>()) {
            // Hidden views are passed over, whatever index they still carry.
            if (view->GetNode()->Active() && view->GetLevelMiniatureData()->IndexInScroll == index) return view;
        }
        return nullptr;
    }
    static std::optional<MiniatureViewState> StateOf(int index) { return Ref(Miniature(index))->ActiveState(); }
    void TapLevel(int index) { player.Tap(player.Place(Ref(Miniature(index))->GetNode())); }
    // Opens a gallery as it is after the first win of this level.
    void ReturnFromWin(int index) {
        auto& model = The<levels::MainModel>();
        model.CurrentLevelModel = model.LastLevelModel = Level(index);
        model.LastLevelModel->UpdateContentId("level " + std::to_string(index));
        model.LastLevelModel->Data->IsFirstComplete = true;
        model.SetIsLastLaunchedLevelCompleted(true);
        tests::UnloadMenuWindows();
        // Indices start at 0, so a win of level 5 makes 6 completed. Unlike Reopen, this neither
        // waits nor clears reports, so a test can watch the return from its first frame.
        The<savedata::PlayerData>().SetCompletedLevelsCount(index + 1);
        tests::OpenGallery();
    }
    bool IsFlying() const { return player.TryFind("Stage/Completed") || player.TryFind("Stage/Mystery"); }
};

struct TabletGalleryTest : GalleryTest {
    TabletGalleryTest() : GalleryTest("tablet") {}
};

}  // namespace vellicor::screens
