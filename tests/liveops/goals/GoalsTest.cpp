/*
 * Plays the service that the goals module talks to and drives the module as a player would. The
 * constructor fills the balance and the sequence of tasks, and the handlers from Serve build their
 * answers from these members at each request, so a test can change the content between launches.
 * Launch creates the storage and the controller, initializes it and lets frames pass; the
 * remaining helpers act through the fake host and the module's UI data.
 */
#include "tests/liveops/goals/GoalsTest.h"

#include <filesystem>

#include "core/data/CrcCalculator.h"
#include "core/data/PrefsDataProvider.h"
#include "core/json/LibraryJsonProvider.h"
#include "liveops/goals/content/TodaysGoalsCacheManager.h"
#include "net/kiv/KivWriter.h"
#include "storage/local/LocalStorage.h"

namespace vellicor::goals {

using storage::JexoSerializer;

GoalsTest::GoalsTest() {
    for (int size = 1; size <= 4; ++size) {
        TodaysGoalsSegment& segment = Balance.Segments.emplace_back();
        // The targets grow with the segment: a has 2, 4, 6, 8 and b has 4, 8, 12, 16. Only the
        // first segment is the default. This assignment replaces the whole segment, so the goals
        // of the days have to be added after it.
        segment = {{{"a", 2 * size}, {"b", 4 * size}, {"c", 7}, {"d", 8}}, size == 1, 3 * (size - 1)};
        for (int day = 1; day <= 31; ++day) segment.Tasks["day" + std::to_string(day)] = 1;
    }
    // The sequence is one flat list with three entries a day, so the 14th has the entries 39 to
    // 41, counted from zero.
    for (int day = 1; day <= 31; ++day) {
        Sequence.Tasks.insert(Sequence.Tasks.end(), {{"a"}, {"b"}, {"day" + std::to_string(day)}});
    }
    Settings->Url = "http://goals.localhost";
    Settings->IsSilentMode = false;
    Settings->UseOwnRetryDelays = true;
    for (const char* item : {"coins", "hint"}) {
        Settings->UiSettings.RewardPopupSettings.PageSettings.emplace_back().Name = item;
    }
}

storage::Bytes GoalsTest::BalancePackage() const {
    net::KivWriter package;
    package.Add("Balance", JexoSerializer::Serialize(Balance)).Add("Sequence", JexoSerializer::Serialize(Sequence));
    package.Add("Settings", JexoSerializer::Serialize(ServerSettings));
    // Without rewards the package lacks this part altogether, rather than having an empty one.
    if (!Rewards.empty()) package.Add("Rewards", JexoSerializer::Serialize(TodaysGoalsRewardsContentModel{Rewards}));
    return package.Finish();
}

storage::Bytes GoalsTest::LevelPackage(int sequence) const {
    const TodaysGoalsLevelsPackContentModel content{Packages.at(sequence)};
    return net::KivWriter().Add("Content", JexoSerializer::Serialize(content)).Finish();
}

// A list begins at the offset, unless it would then be shorter than two packages.
void GoalsTest::Serve() {
    Server().Host("goals").Get("/api/v1/tdg-balance", [this](const Request& request) {
        // The checksum is taken from a package built now, while the CDN handler builds its own
        // later. They agree as long as the content isn't changed between the two requests.
        const TodaysGoalsBackendBalanceModel balance{BalancePath, CrcCalculator::GetCrc(BalancePackage()), Cdn};
        return Reply::Record(balance).Tagged(request);
    });
    Server().Host("goals").Get("/api/v1/tdg-content", [this](const Request& request) {
        TodaysGoalsBackendContentModel list{{}, Packages.empty() ? 0 : Packages.rbegin()->first, Cdn};
        for (const auto& [sequence, levels] : Packages) {
            // The list is a window of two packages that slides on until it begins at the offset.
            // With packages 1 to 4 and the offset 3 it goes from {1, 2} over {2, 3} to {3, 4};
            // with the offset 4 it ends at {3, 4} as well.
            if (list.Content.size() == 2) {
                if (list.Content[0].Sequence >= std::stoi(request.Headers.Get("x-jexo-offset"))) break;
                list.Content.erase(list.Content.begin());
            }
            list.Content.push_back(
                {sequence, PackagesPath + std::to_string(sequence), CrcCalculator::GetCrc(LevelPackage(sequence))});
        }
        return Reply::Record(list).Tagged(request);
    });
    Server().Host("cdn").Get("/*", [this](const Request& request) {
        // The path alone tells the packages apart, so a changed BalancePath must still contain
        // "balance". The last character is taken as the sequence, "levels/3" giving 3, so
        // sequences must have one digit.
        const bool isBalance = request.Rest.find("balance") != std::string::npos;
        return Reply::Of(isBalance ? BalancePackage() : LevelPackage(request.Rest.back() - '0'));
    });
}

void GoalsTest::Disconnect() {
    // The module was given this storage, so it goes first.
    Module.reset();
    Storage.reset();
}

void GoalsTest::Launch(const Action& beforeInitialize) {
    if (Module) Restart();
    Serve();
    Storage = std::make_shared<storage::LocalStorage>(storage::LocalStorageConfig(), nullptr);
    struct OldPreferences : Object, PrefsDataProvider {
        using PrefsDataProvider::PrefsDataProvider;
    };
    Preferences = std::make_shared<OldPreferences>(std::make_shared<LibraryJsonProvider>());
    Module = std::make_shared<TodaysGoalsController>(TodaysGoalsInitializationData{
        Settings, Host, Host, Config, nullptr, AppController, Host, nullptr, Host, Network, Storage, Preferences});
    // Runs when the servers and the module exist but nothing has been initialized, so a fault set
    // here already meets the first requests.
    Call(beforeInitialize);
    Module->Initialize();
    Frames(12);
}

void GoalsTest::MoveClockTo(const DateTime& local) {
    Time->SetLocal(local);
    Seconds(1.2);
}

std::string GoalsTest::Goals() const {
    std::string text;
    // Before the module has any data the list is empty, and so is the text.
    for (const auto& goal : Ui().Data() ? Ui().Data()->Goals : TodaysGoalsUiGoals()) {
        text += fmt::format("{}{} {}/{}", text.empty() ? "" : ", ", goal->Id, goal->Value, goal->Goal);
    }
    return text;
}

void GoalsTest::ReachGoals() {
    // Counts the full target whatever has been counted already, which is enough from any start.
    for (const auto& goal : Ui().Data()->Goals) Count(goal->Id, goal->Goal);
}

std::string GoalsTest::TapPlay() {
    Ui().OnPlayClick();
    Frames(8);
    return fmt::format("{}", fmt::join(Host->TakeAsked(), ", "));
}

std::string GoalsTest::PlaySecretLevel() {
    ReachGoals();
    EXPECT_EQ(WidgetState(), State::SecretLevel);
    // What was asked is taken before the level is reported as completed, so nothing that follows
    // from the completion gets into the result.
    const std::string asked = TapPlay();
    Host->LevelCompleted("", 60, "default");
    return asked;
}

GoalsTest::Texts GoalsTest::Events(const std::string& name) {
    Texts events;
    for (const JsonValue& event : TakeEvents(name)) {
        const std::string text = event.ToText(), common = R"({"is_silent":0,"module_ver":"2.1.6",)";
        // An event {"is_silent":0,"module_ver":"2.1.6","x":1} becomes {"x":1}. One that starts
        // differently is kept whole, so it shows up in a comparison.
        events.push_back(text.starts_with(common) ? "{" + text.substr(common.size()) : text);
    }
    return events;
}

GoalsTest::Texts GoalsTest::CachedFiles() const {
    Texts files;
    std::error_code missing;
    const std::string cache = TodaysGoalsCacheManager::PrePath();
    // With the error code a missing cache directory gives an empty list instead of an exception.
    // The order of a directory is unspecified, hence the sorting below.
    for (const auto& entry : std::filesystem::recursive_directory_iterator(cache, missing)) {
        if (entry.is_regular_file()) files.push_back(entry.path().lexically_relative(cache));
    }
    std::ranges::sort(files);
    return files;
}

}  // namespace vellicor::goals
