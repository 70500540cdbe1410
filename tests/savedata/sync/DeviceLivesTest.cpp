/*
 * Plays random lives of several devices against a cloud held in memory, and checks after each
 * merge that no finished picture and no placed piece is lost. Make() builds a device with its own
 * storage, player and sync providers, and Activate() puts its services into the global context,
 * which has to happen before anything is played on it. From then on Fetch() stages foreign
 * records, ReturnToMenu() merges them and uploads, and Play() makes progress in between. Look()
 * takes the pictures of the state that ExpectNothingLost() compares.
 */
#include <random>
#include <set>

#include "app/sound/SoundManager.h"
#include "engine/Node.h"
#include "engine/Scenes.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "levels/catalogue/ILevelCatalog.h"
#include "levels/model/Levels.h"
#include "liveops/adapters/sync/SyncProgressModels.h"
#include "liveops/adapters/sync/SyncProviderBase.h"
#include "savedata/player/PlayerLevelData.h"
#include "tests/savedata/SaveDataTest.h"

namespace vellicor::savedata {
namespace {

// The ranges of ids do not overlap, so an id tells its kind: 1 to 8 are regular pictures, 500 to
// 599 bonus pictures, and from 1000 on daily ones.
constexpr int BuiltInPictures = 4, RegularPictures = 8, FirstBonus = 500, FirstDaily = 1000, Pieces = 10;

struct FewLevels : levels::ILevelCatalog {
    int BuiltInLevelsCount() override { return BuiltInPictures; }
    int RegularCatalogLevelsCount() override { return RegularPictures - BuiltInPictures; }
};

struct LivesProject : ProjectContext {
    static void Describe(auto& fields) { fields.template Class<LivesProject, ProjectContext>(); }
    // Binds nothing, so that the services come from the context of the active device.
    void InitContainer() override {}
};

// Three devices share a cloud and are played in turn, a quarter of the time offline. A device fetches when it is opened,
// and merges and uploads whenever its player returns to the menu.
struct DeviceLivesTest : SaveDataTest {
    struct Device {
        std::shared_ptr<storage::LocalStorage> Local;
        std::shared_ptr<SaveDataStorage> Storage;
        std::shared_ptr<ContextBase> Services = std::make_shared<ContextBase>();
        std::shared_ptr<PlayerData> Player;
        std::shared_ptr<levels::Levels> Gallery;
        std::vector<std::shared_ptr<ISyncDataProvider>> Providers;
        // LastSeen holds what the device last fetched or uploaded for each key, Staged what it has
        // fetched but not merged yet.
        std::map<std::string, storage::Bytes> LastSeen, Staged;
    };
    struct View {
        std::map<int, int> Places;  // of the gallery's pictures
        std::vector<int> Finished;  // in the gallery
        // The number of placed pieces by picture id, daily pictures included.
        std::map<int, size_t> Begun;
    };

    std::mt19937 Random;
    std::vector<Device> Devices;
    Device* Active = nullptr;
    std::map<std::string, storage::Bytes> Cloud;
    // Holds daily pictures too, unlike the list in View, and serves as the truth about what may
    // count as finished.
    std::set<int> Finished;  // on any device
    std::shared_ptr<app::SoundManager> Sounds = std::make_shared<app::SoundManager>();

    void SetUp() override {
        SaveDataTest::SetUp();
        PutAway();
        App->GetAssets().Registry().Add<LivesProject>();
        App->GetScenes().Root()->AddChild("project")->Add<LivesProject>();
        const auto longAgo = static_cast<uint32_t>(DateTime::Now().AddDays(-100).UnixSeconds());
        for (int id = FirstBonus; id < FirstBonus + 100; ++id) Catalog->Levels.push_back({id, longAgo});
    }
    void TearDown() override {
        PutDevicesAway();
        SaveDataTest::TearDown();
    }
    void PutDevicesAway() {
        // Active points into Devices, so it has to be reset before the list is cleared.
        Activate(nullptr);
        Devices.clear();
    }

    bool Chance(int percent) { return Below(100) < percent; }
    // The end must be above 0. Below(3) gives 0, 1 or 2.
    int Below(int end) { return static_cast<int>(Random() % static_cast<unsigned>(end)); }

    // Adding a device can move the others in memory, so no device may be active meanwhile: Active
    // would point to the old place.
    void Make(const std::string& folder) {
        Device device;
        device.Local = std::make_shared<storage::LocalStorage>(storage::LocalStorageConfig(),
                                                               std::make_shared<platform::JexoUtils>());
        device.Storage = std::make_shared<SaveDataStorage>(device.Local, folder);
        auto additional = std::make_shared<AdditionalLevelsProvider>(
            std::make_shared<ClientAdditionalLevelsCatalogProvider>(Catalog, *device.Storage), *device.Storage);
        additional->Init();
        device.Player = std::make_shared<PlayerData>(additional, *device.Storage);
        auto regularLevels = std::make_shared<levels::RegularLevelsData>(BuiltInPictures);
        device.Services->Bind<PlayerData>(device.Player);
        device.Services->Bind<storage::LocalStorage>(device.Local);
        device.Services->Bind<levels::ILevelCatalog>(std::make_shared<FewLevels>());
        device.Services->Bind<levels::RegularLevelsData>(regularLevels);
        const Ref<PlayerData> player = device.Player;
        device.Gallery = std::make_shared<levels::Levels>(regularLevels, player);
        // The last parameter is a null pointer that is there for its type alone, from which Model
        // is deduced. The order of the calls below is the order in which ReturnToMenu() merges and
        // uploads.
        auto add = [&]<class Model>(const char* key, auto data, Model*) {
            using Provider = adapters::SyncProviderBinaryBaseGeneric<Model, decltype(data)>;
            device.Providers.push_back(std::make_shared<Provider>(key, 1, data));
        };
        add("additional_levels_data_v2", player, static_cast<adapters::SyncAdditionalLevelsModel*>(nullptr));
        add("levels_data", player, static_cast<adapters::SyncLevelsModel*>(nullptr));
        add("boosters_data", player, static_cast<adapters::SyncBoostersModel*>(nullptr));
        add("sync_player_data", adapters::SyncPlayerDataModelInit{player, Sounds, Config},
            static_cast<adapters::SyncPlayerDataModel*>(nullptr));
        Devices.push_back(std::move(device));
    }
    void Activate(Device* device) {
        // The old context leaves before the new one enters, so a global lookup never finds the
        // services of two devices.
        if (Active) ProjectContext::GetGlobalContext().UnregisterContext(Active->Services.get());
        Active = device;
        if (Active) ProjectContext::GetGlobalContext().RegisterContext(Active->Services);
    }

    int PictureAt(int place) const {
        AdditionalLevelData bonus;
        AdditionalLevelsProvider& gallery = Active->Player->AdditionalLevels();
        // A bonus picture has its own id. A regular one is numbered from 1, whereas its index
        // without the bonus pictures starts at 0.
        return gallery.TryGetAdditionalLevelData(place, bonus) ? bonus.OrvilId
                                                               : 1 + gallery.GetIndexWithoutBonusLevels(place);
    }
    View Look() const {
        View view;
        for (int i = 0; i < Active->Gallery->TotalLevels(); ++i) view.Places[PictureAt(i)] = i;
        // The gallery is finished in order, so the first CompletedLevelsCount() places are the
        // finished ones.
        for (int i = 0; i < Active->Player->CompletedLevelsCount(); ++i) view.Finished.push_back(PictureAt(i));
        const LevelsDataContainer& levels = Active->Player->LevelsData().DataContainer();
        for (const auto& [id, model] : levels.LevelsData) view.Begun[id] = model->MatchedPiecesIds.size();
        for (const auto& [place, model] : levels.AdditionalLevelsDataByIndexInScroll) {
            // Progress here is stored by place. If another picture has taken the place since, the
            // entry is not counted.
            if (PictureAt(place) == model->Id) view.Begun[model->Id] = model->MatchedPiecesIds.size();
        }
        return view;
    }
    // Takes copies because the lookups with [] insert missing ids. A daily picture has no place in
    // either view, so both lookups give 0 and its pieces are compared as well.
    void ExpectNothingLost(View before, View after) const {
        // With the gallery of another device come other bonus pictures.
        const auto isSamePlace = [&](int id) { return after.Places[id] == before.Places[id]; };
        const std::set<int> finished(after.Finished.begin(), after.Finished.end());
        EXPECT_GE(after.Finished.size(), before.Finished.size());
        for (int id : before.Finished) EXPECT_TRUE(finished.contains(id) || !isSamePlace(id)) << id << " is open again";
        for (int id : finished) EXPECT_TRUE(Finished.contains(id)) << id << " was never played";
        for (const auto& [id, pieces] : before.Begun) {
            // Pieces may go once the picture has been finished on some device, or when its place
            // has changed.
            if (Finished.contains(id) || !isSamePlace(id)) continue;
            EXPECT_GE(after.Begun[id], pieces) << id << " has lost pieces";
        }
    }

    void Fetch() {
        for (const auto& [key, bytes] : Cloud) {
            // Records equal to the last ones seen are skipped, which also keeps a device from
            // staging its own upload.
            if (Active->LastSeen[key] != bytes) Active->Staged[key] = Active->LastSeen[key] = bytes;
        }
    }
    void ReturnToMenu(bool isOnline) {
        const View before = Look();
        for (const auto& provider : Active->Providers) {
            // Extracting removes the copy, so it is merged once. Without a staged copy the handle
            // is empty and the provider is left alone.
            const auto staged = Active->Staged.extract(provider->DataKey());
            std::string error;
            // Each copy is passed off as the newest, so the merge itself has to keep the local
            // progress.
            if (staged) provider->SetData(staged.mapped(), true, 1, error);
            EXPECT_EQ(error, "");
        }
        // Checked before a bonus picture is appended or anything is uploaded, so that a difference
        // can come from the merge alone.
        ExpectNothingLost(before, Look());
        Active->Gallery->AppendAdditionalLevelIfNeeded();
        if (!isOnline) return;
        for (const auto& provider : Active->Providers) {
            // Remembering the uploaded bytes makes the next Fetch() skip them unless another
            // device has replaced them.
            Cloud[provider->DataKey()] = Active->LastSeen[provider->DataKey()] = provider->GetData();
        }
    }

    // Some pieces of the gallery's next picture, of a daily one, or of one that is finished already.
    void Play(int day) {
        // Of 100 choices, 0 to 59 take the next picture, 60 to 89 a daily one and 90 to 99 a
        // replay. With nothing finished yet, those last ten mean a daily picture as well.
        const int next = Active->Player->CompletedLevelsCount(), choice = Below(100);
        const bool isNext = choice < 60, isReplay = choice >= 90 && next > 0;
        const int place = isNext ? next : isReplay ? Below(next) : -1;
        // On day 7 the daily ids are 1002 to 1004. Neighbouring days overlap, so devices meet the
        // same daily pictures.
        const int id = place >= 0 ? PictureAt(place) : FirstDaily + day / 3 + Below(3);
        PlayerLevelData level(id, id >= FirstBonus && id < FirstDaily, place);
        level.UpdateLevelDataModel();
        level.SetPiecesCount(Pieces);
        if (isReplay) level.SetWasRestarted(true);
        const bool finishes = Chance(60);
        do {
            Time->Pass(20);
            App->Frame();
            // Pieces are named by how many are placed already, so a picture begun earlier goes on
            // with new ones: after "0" to "3" comes "4".
            level.MatchPiece(std::to_string(level.IdsOfMatchedPieces().size()));
        } while (level.Progress() < 1 && (finishes || Chance(70)));
        if (level.Progress() < 1) return;
        // Must run before the id enters Finished, since the second argument asks whether the
        // picture was finished before.
        Active->Player->CompleteLevel(isNext, isNext || !Finished.contains(id), 1);
        level.Clear();
        Active->Gallery->AppendAdditionalLevelIfNeeded();
        Finished.insert(id);
    }

    // Each device then has bonus pictures of its own.
    void FinishRegularPicturesApart() {
        for (Device& device : Devices) {
            Activate(&device);
            // Shuffling before each device's turn puts different bonus pictures at the front of
            // the shared catalogue.
            std::ranges::shuffle(Catalog->Levels, Random);
            device.Player->CompleteLevel(true, true, RegularPictures);
            device.Gallery->AppendAdditionalLevelIfNeeded();
        }
        for (int id = 1; id <= RegularPictures; ++id) Finished.insert(id);
    }

    void Live(unsigned seed) {
        Random.seed(seed);
        std::ranges::shuffle(Catalog->Levels, Random);
        Cloud.clear();
        Finished.clear();
        for (int i = 0; i < 3; ++i) Make(Folder() + std::to_string(seed) + "-" + std::to_string(i));
        // Applies to the seeds 3, 6, 9 and 12 of the twelve that are played.
        if (seed % 3 == 0) FinishRegularPicturesApart();
        for (int day = 0; day < 20; ++day) {
            Time->Pass(3600);
            App->Frame();
            Activate(&Devices[static_cast<size_t>(Below(3))]);
            // Drawn once a day, so a device that could not fetch does not upload either. Its
            // progress waits for a later day online.
            const bool isOnline = Chance(75);
            if (isOnline) Fetch();
            ReturnToMenu(isOnline);
            for (int plays = Below(5); plays > 0; --plays) {
                Play(day);
                ReturnToMenu(isOnline);
            }
        }
        PutDevicesAway();
    }
    void Exchange(Device& device) {
        Activate(&device);
        Fetch();
        ReturnToMenu(true);
    }
    // Places a piece of the gallery's next picture.
    void BeginNext() {
        const int place = Active->Player->CompletedLevelsCount();
        // Marked as a bonus picture, so the regular ones have to be finished before this is
        // called.
        PlayerLevelData level(PictureAt(place), true, place);
        level.UpdateLevelDataModel();
        level.SetPiecesCount(Pieces);
        level.MatchPiece("sun");
    }
};

TEST_F(DeviceLivesTest, ABegunBonusPictureStaysThoughTheOtherDeviceHasAnotherInItsPlace) {
    for (const bool isReplacedForADay : {false, true}) {
        Make(Folder() + "first" + std::to_string(isReplacedForADay));
        Make(Folder() + "second" + std::to_string(isReplacedForADay));
        FinishRegularPicturesApart();
        Device &first = Devices[0], &second = Devices[1];
        Activate(&first);
        if (isReplacedForADay) {  // the second one takes over the gallery of the one that is further
            // Recorded as played, as ExpectNothingLost() would otherwise object to it on either
            // device.
            Finished.insert(PictureAt(RegularPictures));
            first.Player->CompleteLevel(true, true, 1);
        }
        BeginNext();
        const auto begun = Look().Begun;
        Exchange(first);
        Exchange(second);
        // With equal counts the second device keeps its own bonus picture and does not show the
        // piece. When the first is one picture ahead, its gallery is taken over, and the begun
        // picture with it.
        EXPECT_EQ(Look().Begun == begun, isReplacedForADay);
        if (isReplacedForADay) {
            AdditionalLevelData another;
            const int next = second.Player->CompletedLevelsCount();
            // Puts another picture in the place of the begun one and uploads that gallery. The
            // first device must still show its piece after the last exchange.
            second.Player->AdditionalLevels().TryToReplaceAdditionalLevel(next, 0, another);
            BeginNext();
            Exchange(second);
        }
        Exchange(first);
        EXPECT_EQ(Look().Begun, begun);
        PutDevicesAway();
        // The next round makes new devices, which must not receive records of these.
        Cloud.clear();
    }
}

TEST_F(DeviceLivesTest, NoMergeLosesAPicture) {
    for (unsigned seed = 1; seed <= 12; ++seed) {
        // Names the seed in a failure, so that the same life can be played again.
        SCOPED_TRACE(seed);
        Live(seed);
    }
}

}  // namespace
}  // namespace vellicor::savedata
