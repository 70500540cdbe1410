/*
 * Acts as a games service on a folder: saved games are files, and achievement steps are kept in
 * the device's state. Requests take their outcome from the settings and answer after the set
 * delay, or not at all when it is Never. Saved games go through Request, and those that touch
 * files also through RequestFileWork, which works in the background. Achievement requests go
 * through RequestAchievements. Authenticate has to succeed first, or both paths report failure.
 */
#include "host/modules/GamesModule.h"

#include <algorithm>
#include <filesystem>
#include <fstream>

#include "core/threading/BackgroundWork.h"
#include "engine/Application.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/MainThread.h"
#include "engine/Routine.h"
#include "host/AchievementsPage.h"
#include "host/Notice.h"
#include "host/Words.h"
#include "platform/games/IGamesClient.h"

namespace vellicor::host {

namespace {

using platform::SavedGameRequestStatus;
using platform::SignInStatus;

// 3 MiB, or 3,145,728 bytes. A saved game of exactly this size is still accepted.
constexpr uintmax_t LargestSavedGame = 3 << 20;
constexpr double SignInPageSeconds = 2;

// Both parameters are taken by value, because the coroutine goes on after its caller has returned
// and a reference could dangle.
Routine AnswerAfter(double seconds, Action answer) {
    co_await WaitReal(seconds);
    answer();
}

// Request calls this for answers other than Success and Never. Those without a status of their
// own, such as Cancelled, become InternalError.
SavedGameRequestStatus RequestStatusOf(GamesAnswer answer) {
    if (answer == GamesAnswer::Refused) return SavedGameRequestStatus::AuthenticationError;
    if (answer == GamesAnswer::TimedOut) return SavedGameRequestStatus::TimeoutError;
    return SavedGameRequestStatus::InternalError;
}

// File work runs in the background on captured values alone and TryFileWork is static, so that
// work does not touch the client's members. Keep it so when adding a request, since they have no
// lock.
class FolderGamesClient : public Object, public platform::IGamesClient {
public:
    explicit FolderGamesClient(std::shared_ptr<Device> device) : _device(std::move(device)) {}

    bool IsAuthenticated() override { return _isAuthenticated; }

    void Authenticate(bool isManually, SignInCallback callback) override {
        const bool hasAccount = Settings().SignedIn || _device->State().IsSignedIn;
        // A silent sign-in without an account ends as cancelled, whatever answer is set. With an
        // account, or by hand, the set answer applies.
        const GamesAnswer answer = hasAccount || isManually ? Settings().SignIn : GamesAnswer::Cancelled;
        if (answer == GamesAnswer::Never) return;
        Action finish = WhileAlive(this, [this, answer, isManually, callback] {
            AnswerLater([this, answer, isManually, callback] { callback(FinishSignIn(answer, isManually)); });
        });
        if (!isManually) return finish();
        // The set delay starts when the page's time is over: with a delay of 1 second, the answer
        // comes after about 3.
        Notice::ShowFor(SignInPageSeconds, Words("host_sign_in_title"), Words("host_sign_in_text"), finish);
    }

    // Does not look for the file, so opening a game that has not been saved yet succeeds too.
    void OpenSavedGame(const std::string& name, RequestCallback callback) override {
        Request(name, Settings().Open, callback,
                [callback](const Path&) { callback(SavedGameRequestStatus::Success); });
    }

    void ReadSavedGame(const std::string& name, ReadCallback callback) override {
        auto data = std::make_shared<std::vector<uint8_t>>();
        // The work fills the buffer and the answer empties it afterwards, so both share it. After
        // a failed read it may still hold bytes, and only the status tells whether they count.
        auto answer = [callback, data](SavedGameRequestStatus status) { callback(status, std::move(*data)); };
        RequestFileWork(name, Settings().Read, answer, [data](const Path& file) {
            // A missing file is no error: the game gets Success and no bytes.
            if (!std::filesystem::exists(file)) return;
            // No game has written a larger file. Cut short, it reads as the garbage that it is and gets replaced.
            data->resize(std::min(std::filesystem::file_size(file), LargestSavedGame));
            std::ifstream stream(file, std::ios::binary);
            stream.read(reinterpret_cast<char*>(data->data()), std::ssize(*data));
            // A read that delivers fewer bytes than asked for sets the fail state, so a file that
            // shrank after its size was taken ends as InternalError.
            if (!stream) throw std::runtime_error("it cannot be read");
        });
    }

    void CommitSavedGame(const std::string& name, std::vector<uint8_t> data, RequestCallback callback) override {
        // Another game may be writing the same file, so each installation prepares it under a name of its own.
        const std::string suffix = "." + _device->State().InstallationId;
        RequestFileWork(name, Settings().Write, callback, [suffix, data = std::move(data)](const Path& file) {
            if (data.size() > LargestSavedGame) throw std::length_error("it is too large");
            std::filesystem::create_directories(file.parent_path());
            // Written beside the target and then renamed over it, so a reader finds the old file
            // or the new one, not half of one. If writing fails, the old file stays.
            WriteWholeFile(file.string() + suffix, data);
            std::filesystem::rename(file.string() + suffix, file);
        });
    }

    void DeleteSavedGame(const std::string& name, RequestCallback callback) override {
        // remove only returns false for a missing file, so deleting one that does not exist is a
        // success.
        RequestFileWork(name, Settings().Write, callback, [](const Path& file) { std::filesystem::remove(file); });
    }

    void FetchAllSavedGames(ListCallback callback) override {
        auto games = std::make_shared<std::vector<platform::SavedGameMetadata>>();
        auto answer = [callback, games](SavedGameRequestStatus status) { callback(status, std::move(*games)); };
        // No file called "any" is opened; the work uses only the parent of the path, the folder
        // itself. The name still goes through the Only filter in Request.
        RequestFileWork("any", Settings().Read, answer, [games](const Path& file) {
            if (!std::filesystem::exists(file.parent_path())) return;
            for (const auto& entry : std::filesystem::directory_iterator(file.parent_path())) {
                // The file clock may count from another epoch, so the time is converted to the
                // system clock first. The division leaves whole seconds since 1970.
                const auto written = std::chrono::file_clock::to_sys(entry.last_write_time()).time_since_epoch();
                games->push_back({entry.path().filename(), written / std::chrono::seconds(1)});
            }
            // A directory is listed in no particular order.
            std::ranges::sort(*games, {}, &platform::SavedGameMetadata::Filename);
        });
    }

    void LoadAchievements(std::function<void(const std::vector<platform::GamesAchievement>&)> callback) override {
        RequestAchievements([this, callback](bool isReached) {
            // A service that is not reached looks the same as one without achievements: the list
            // is empty.
            callback(isReached ? Achievements() : std::vector<platform::GamesAchievement>());
        });
    }

    void IncrementAchievement(const std::string& id, int steps, std::function<void(bool)> callback) override {
        RequestAchievements([=, this](bool isReached) { callback(isReached && AddSteps(id, steps)); });
    }

    // All of the desktop's achievements are incremental, and only their steps unlock those.
    void UnlockAchievement(const std::string&, std::function<void(bool)> callback) override {
        RequestAchievements([callback](bool) { callback(false); });
    }

    void ShowAchievementsUI() override { Notice::ShowPage(AchievementsPage::TemplateName); }

private:
    using Path = std::filesystem::path;
    using FileAction = std::function<void(const Path& file)>;

    const GamesSettings& Settings() const { return _device->Settings().Games; }

    Path Folder() const {
        return Settings().Folder.empty() ? Path(App().Options().DataFolder) / "cloud" : Path(Settings().Folder);
    }

    void AnswerLater(Action answer) {
        Action whileAlive = WhileAlive(this, [answer = std::move(answer)] { answer(); });
        // Even without a delay the answer is posted, so a caller does not get its callback in the
        // middle of its own request.
        if (Settings().Seconds <= 0) return App().GetMainThread().Post(std::move(whileAlive));
        App().GetRoutines().Start(AnswerAfter(Settings().Seconds, std::move(whileAlive)));
    }

    SignInStatus FinishSignIn(GamesAnswer answer, bool isManually) {
        if (answer == GamesAnswer::Cancelled) return SignInStatus::Canceled;
        if (answer != GamesAnswer::Success) return SignInStatus::InternalError;
        _isAuthenticated = true;
        // Only a manual sign-in is remembered. It then counts as an account in Authenticate, so
        // later silent attempts get the set answer.
        if (isManually) {
            _device->State().IsSignedIn = true;
            _device->SaveState();
        }
        return SignInStatus::Success;
    }

    void RequestAchievements(std::function<void(bool isReached)> answer) {
        if (Settings().Achievements == GamesAnswer::Never) return;
        // Sign-in and connection are checked after the delay, so a change during the wait counts.
        // Request checks them before it.
        AnswerLater([this, answer] {
            answer(_isAuthenticated && _device->Settings().Online && Settings().Achievements == GamesAnswer::Success);
        });
    }

    std::vector<platform::GamesAchievement> Achievements() {
        // The series are loaded once, but the list is built from the state on each call, so it
        // includes the latest steps.
        if (_series.empty()) _series = AchievementSeries::Shipped();
        std::vector<platform::GamesAchievement> all;
        for (const AchievementSeries& series : _series)
            std::ranges::move(series.Achievements(_device->State()), std::back_inserter(all));
        return all;
    }

    // A pass of the game adds steps to a whole series within one frame, which is saved once.
    bool AddSteps(const std::string& id, int steps) {
        // Has to come before the lookup below, which would create an entry for an unknown id.
        if (steps <= 0 || std::ranges::count(Achievements(), id, &platform::GamesAchievement::Id) == 0) return false;
        int& stored = _device->State().AchievementSteps[id];
        // Adds in 64 bits and caps the result: 2,147,483,640 plus 10 is stored as 2,147,483,647
        // instead of overflowing.
        stored = static_cast<int>(std::min<int64_t>(int64_t{stored} + steps, std::numeric_limits<int>::max()));
        // Later calls return here. Their steps are already in the state that the pending save will
        // write.
        if (std::exchange(_isSavePending, true)) return true;
        App().GetMainThread().Post(WhileAlive(this, [this] {
            _isSavePending = false;
            _device->SaveState();
        }));
        return true;
    }

    // After the delay it either fails the request or carries it out.
    void Request(const std::string& name, GamesAnswer answer, const RequestCallback& fail, FileAction carryOut) {
        // Each of these lines overrides the one before: a missing sign-in beats being offline, and
        // both beat the filter. Never is tested last, so a request made offline is answered with a
        // timeout even where Never is set.
        if (name.find(Settings().Only) == std::string::npos) answer = GamesAnswer::Success;
        if (!_device->Settings().Online) answer = GamesAnswer::TimedOut;
        if (!_isAuthenticated) answer = GamesAnswer::Refused;
        if (answer == GamesAnswer::Never) return;
        // The path is fixed now, so a change of the folder setting during the delay does not
        // redirect the request.
        AnswerLater([=, file = Folder() / name] {
            // Tested before the answer is looked at, so a bad name gives BadInputError even where
            // another failure is set, and its path does not reach carryOut.
            if (!StaysInFolder(name)) return fail(SavedGameRequestStatus::BadInputError);
            answer == GamesAnswer::Success ? carryOut(file) : fail(RequestStatusOf(answer));
        });
    }

    // The folder may be on a slow disk, so the main thread never touches it.
    void RequestFileWork(const std::string& name, GamesAnswer answer, const RequestCallback& callback,
                         FileAction work) {
        // A request that the settings fail goes straight to the callback and starts no background
        // work.
        Request(name, answer, callback, [callback, work](const Path& file) {
            BackgroundWork::Run([work, file] { return TryFileWork(work, file); }, callback);
        });
    }

    // The work signals failure by throwing, as the size check does, and this turns the exception
    // into a status for the callback.
    static SavedGameRequestStatus TryFileWork(const FileAction& work, const Path& file) {
        try {
            work(file);
            return SavedGameRequestStatus::Success;
        } catch (const std::exception& error) {
            LogWarning("The saved game " + file.string() + " is unusable: " + error.what());
            return SavedGameRequestStatus::InternalError;
        }
    }

    std::shared_ptr<Device> _device;
    bool _isAuthenticated = false;
    std::vector<AchievementSeries> _series;
    bool _isSavePending = false;
};

}  // namespace

GamesModule::GamesModule(std::shared_ptr<Device> device) : DeviceModule(std::move(device)) {
    // The client is made once and captured, so each Activate returns the same one, with its
    // sign-in intact.
    Method("Activate",
           [client = std::shared_ptr<NativeObject>(std::make_shared<FolderGamesClient>(_device))] { return client; });
}

}  // namespace vellicor::host
