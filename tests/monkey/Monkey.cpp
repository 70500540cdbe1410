/*
 * Lives through a seeded series of random deeds in the running game and gathers what went wrong as
 * text. Play draws a deed by weight, names it in _doing and runs it, while Frame watches over the
 * belongings as the frames pass. Deeds that do harm note a cause in _causes, by which CheckLog
 * excuses the matching log lines before it turns the others into finds. Deeds that end a run must
 * tell Belongings what the next one may begin with and finish with AfterStart, so the order of
 * stop, check, baseline and start matters.
 */
#include "tests/monkey/Monkey.h"

#include <fmt/format.h>
#include <fmt/ranges.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>

#include "app/navigation/ScreenManager.h"
#include "engine/Files.h"
#include "engine/platform/Window.h"
#include "host/DesktopHost.h"
#include "services/server/Server.h"
#include "tests/monkey/PatientPlayer.h"
#include "tests/support/Buttons.h"
#include "tests/support/ComeBack.h"
#include "tests/support/ExpectLogged.h"
#include "tests/support/Kill.h"
#include "tests/support/Mutation.h"
#include "tests/support/Puzzler.h"

namespace vellicor::tests {

namespace fs = std::filesystem;

namespace {

constexpr unsigned HangSeconds = 300;  // of real time, for one frame on a busy machine
constexpr double SecondsADay = 24 * 3600;

constexpr const char* Services[] = {"*",       "awards",    "catalogue",    "content",
                                    "daily",   "goals",     "leaderboards", "liveops",
                                    "profile", "resources", "storefront",   "tournaments"};

constexpr const char* Answers[] = {
    R"({"Online": false})",
    R"({"FreeDiskBytes": 1000})",
    R"({"Notifications": false})",
    R"({"DarkMode": true})",
    R"({"Purchases": "Bought"})",
    R"({"Purchases": "Cancelled"})",
    R"({"Purchases": "Failed"})",
    R"({"Purchases": "Refused"})",
    R"({"Purchases": "Pending"})",
    R"({"Purchases": "Late"})",
    R"({"Purchases": "Never"})",
    R"({"Ads": {"Banners": true, "Interstitials": true}})",
    R"({"Ads": {"RewardedVideos": false}})",
    R"({"Ads": {"Answer": "ClosedEarly"}})",
    R"({"Ads": {"Answer": "Refused"}})",
    R"({"Ads": {"Answer": "Failed"}})",
    R"({"Ads": {"Answer": "Broken"}})",
    R"({"Ads": {"Answer": "Repeated"}})",
    R"({"Ads": {"Answer": "Late"}})",
    R"({"Ads": {"Answer": "Never"}})",
    R"({"Games": {"SignedIn": true}})",
    R"({"Games": {"SignIn": "Cancelled"}})",
    R"({"Games": {"Open": "Failed", "Read": "Failed"}})",
    R"({"Games": {"Write": "TimedOut"}})",
    R"({"Games": {"SignIn": "Never", "Open": "Never", "Achievements": "Never"}})",
};

// What the log may say about what the monkey has done.
constexpr std::pair<Monkey::Cause, const char*> FairReports[] = {
    {Monkey::Cause::Damage, "[Serializer]"},
    {Monkey::Cause::Damage, " Container, "},
    {Monkey::Cause::Damage, "is damaged"},
    {Monkey::Cause::Damage, "CatalogServerData"},
    {Monkey::Cause::Damage, "DC Catalog"},
    {Monkey::Cause::Damage, "deserializing catalog failed"},
    {Monkey::Cause::Damage, "store_front, store_front_config:"},
    {Monkey::Cause::Damage, "Failed to load asset bundle from path"},
    {Monkey::Cause::Damage, "Failed to load asset from bundle. Path"},
    {Monkey::Cause::Damage, "Got crash while level loading"},  // the save before may be one of a level's loading
    {Monkey::Cause::Kill, "Got crash while level loading"},
    {Monkey::Cause::BrokenService, "[Serializer]"},
    {Monkey::Cause::BrokenService, "deserializing catalog failed"},
    {Monkey::Cause::BrokenService, "Remote resources, parse_error at"},
    {Monkey::Cause::BrokenService, "Remote resources, download_error at"},
    {Monkey::Cause::BrokenService, "Remote resources, no_data at"},
    {Monkey::Cause::BrokenService, "store_front, store_front_config:"},
    {Monkey::Cause::BrokenService, "IapEconomy bundle download failed"},
    {Monkey::Cause::FullDisk, "IapEconomy bundle download failed"},
    {Monkey::Cause::FullDisk, "Got crash while level loading"},  // that it has ended couldn't be saved
};

constexpr const char* WaysIntoGames[] = {"Banner", "Miniature", "Play", "Event", "Cells", "Tabs/Daily"};

// In days, back and forth: 0.05 is 72 minutes, which may or may not cross midnight.
constexpr double DayJumps[] = {-400, -21, -7, -1, -0.05, 0.05, 1, 3, 7, 21, 400};

constexpr const char* Languages[] = {"en", "ar", "de", "es", "fr", "pt", "ru", "tr"};

template <class List>
const auto& Choose(Random& random, const List& list) {
    // The upper end of Range is excluded, so the index stays within the list. The list must not be
    // empty, and as a reference into it is returned, it must outlive the use of the result.
    return list[static_cast<size_t>(random.Range(0, static_cast<int>(std::size(list))))];
}

// Where a player may stand: in any situation, but without the tester's tools, which break things by design.
const std::vector<std::string>& Situations() {
    static const std::vector<std::string> names = [] {
        std::vector<std::string> all = desktop::Scenario::Names(Player::BuiltAssets());
        std::erase(all, "debug-menu");
        return all;
    }();
    return names;
}

// Takes back what the scenarios switch off so that it doesn't come between a test and its feature.
void SwitchEverythingOn(JsonValue& configuration, const JsonValue& switchedOff) {
    for (const auto& [key, value] : switchedOff.Members()) {
        if (!configuration.Find(key)) continue;
        // A value goes only if it is just what switched the feature off. If "a" is {"b": false,
        // "c": true} here and {"b": false, "c": false} in the other, the objects differ, so the
        // call below removes "b" and keeps "c".
        if (configuration[key] == value) {
            configuration.Remove(key);
        } else if (value.IsObject()) {
            SwitchEverythingOn(configuration[key], value);
        }
    }
}

// "levels_data_back02" belongs to the record "levels_data".
std::string RecordOf(const fs::path& file) {
    const std::string path = file;
    // Without "_back" rfind gives npos, and substr then returns the whole path, so a record's main
    // file and its backups get the same name.
    return path.substr(0, path.rfind("_back"));
}

// In an order that doesn't depend on the disk.
std::vector<fs::path> FilesIn(const fs::path& folder) {
    std::vector<fs::path> files;
    for (const auto& entry : fs::recursive_directory_iterator(folder)) {
        if (entry.is_regular_file() && entry.file_size() > 0 && entry.path().extension() != ".log")
            files.push_back(entry);
    }
    // A folder is listed in no particular order. Unsorted, the same seed could choose another file
    // on another machine.
    std::ranges::sort(files);
    return files;
}

}  // namespace

// ---- A life ----

const std::vector<Monkey::Deed> Monkey::Deeds = {
    {30, "tap a button", &Monkey::TapButton},
    {25, "begin something", &Monkey::BeginSomething},
    {5, "tap a button twice", &Monkey::TapButtonTwice},
    {5, "tap two buttons", &Monkey::TapTwoButtons},
    {6, "tap anywhere", &Monkey::TapAnywhere},
    {6, "drag", &Monkey::DragAnywhere},
    {3, "use two fingers", &Monkey::UseTwoFingers},
    {6, "press the back key", &Monkey::PressBack},
    {2, "type", &Monkey::TypeText},
    {6, "place a piece", &Monkey::PlacePiece},
    {4, "hold on to a piece", &Monkey::HoldPiece},
    {2, "finish the picture", &Monkey::FinishPicture},
    {10, "wait", &Monkey::Wait},
    {8, "look for the way out", &Monkey::LookForWayOut},
    {2, "turn the device", &Monkey::TurnDevice},
    {2, "resize the window", &Monkey::ResizeWindow},
    {3, "look away", &Monkey::LookAway},
    {4, "jump in time", &Monkey::JumpInTime},
    {3, "change the device's answers", &Monkey::ChangeAnswers},
    {3, "break a service", &Monkey::BreakService},
    {2, "mend everything", &Monkey::MendEverything},
    {1, "fill the disk", &Monkey::FillDisk},
    {1, "close the game", &Monkey::CloseGame},
    {1, "change the device", &Monkey::ChangeDevice},
    {1, "play on another device", &Monkey::PlayOnOtherDevice},
    {1, "kill the game", &Monkey::KillGame},
    {2, "kill the game in the middle", &Monkey::KillGameInTheMiddle},
    {1, "damage a file", &Monkey::DamageFile},
};

Monkey::Monkey(uint64_t seed, const std::string& device) : Monkey(Random(seed), device) {}

// The base class is made first and draws from the parameter, and _random then copies it in the
// state it has reached, so the life goes on with fresh numbers. A change in the number or order of
// these draws gives each seed another life.
Monkey::Monkey(Random random, const std::string& device)
    : GamePlayer({.Scenario = Choose(random, Situations()),
                  .Device = device.empty() ? Choose(random, DeviceProfile::All()).Name : device,
                  .Languages = {Choose(random, Languages)},
                  .UtcOffset = TimeSpan::FromHours(random.Range(-11, 15)),
                  .Seed = random.Next()}),
      _random(random),
      _hasOwnDevice(!device.empty()),
      _draws(_random.Range(0, 4) == 0) {
    SwitchEverythingOn(GetScenario().Configuration, desktop::Scenario::Undisturbed().Configuration);
    // The scenario may come with faults of its own, which excuse log lines just as those of
    // BreakService do.
    if (GetScenario().Servers.Count() > 0) _causes.insert(Cause::BrokenService);
    // The configuration has changed since the base class was made, so a new start has to follow
    // for the game to read it.
    CloseGame();
}

Monkey::~Monkey() {
    // A pending alarm would otherwise still strike the process after the monkey has gone, up to
    // HangSeconds later. The failing saves are lifted for the same reason: they would outlast it.
    alarm(0);
    FailSaves(0);
}

// An exception ends the life early: it becomes a find under the deed that was being done, the
// remaining deeds and the last picture are skipped, but the log is still checked.
std::string Monkey::Play(int deeds) {
    try {
        for (int i = 1; i <= deeds; ++i) {
            const Deed& deed = ChooseDeed();
            _doing = fmt::format("deed {}, {} ({})", i, deed.Name, app::ScreenManager::ActualScreenId());
            if (Tell) Tell(_doing);
            (this->*deed.Do)();
            // The next deed needs a running game, so one that has closed itself is put through a
            // normal close and start.
            if (_hasEnded) CloseGame();
        }
        PlayAsAnybody();
    } catch (const std::exception& error) {
        Find(error.what());
    }
    CheckLog();
    return _finds;
}

const Monkey::Deed& Monkey::ChooseDeed() {
    int sum = 0;
    for (const Deed& deed : Deeds) sum += deed.Weight;
    // The weights add up to 145, so this is 0 to 144. Each deed takes its weight off until the
    // number falls below 0: 40 becomes 10 after "tap a button" and -15 at "begin something", which
    // is chosen. As 144 falls below 0 at the last deed, one is always found.
    int choice = _random.Range(0, sum);
    return *std::ranges::find_if(Deeds, [&](const Deed& deed) { return (choice -= deed.Weight) < 0; });
}

void Monkey::PlayAsAnybody() {
    _doing = "play as anybody would";
    if (Tell) Tell(_doing);
    // The first search for the way out happens with all faults still in force; the second follows
    // a mended restart, from where a picture must be playable.
    LookForWayOut();
    MendEverything();
    CloseGame();
    LookForWayOut();
    PatientPlayer(*this).PlayNextPicture();
}

bool Monkey::Frame() {
    // Each frame winds the alarm up again. If one takes longer than this, SIGALRM comes, which
    // ends the process unless something handles it.
    alarm(HangSeconds);
    // Once set, this stays so until AfterStart, so a deed that runs more frames can't hide that
    // the game has ended.
    _hasEnded |= !GamePlayer::Frame();
    if (const std::string lost = _belongings.Observe(); !lost.empty()) Find(lost);
    return !_hasEnded;
}

void Monkey::Find(const std::string& what) {
    _finds += fmt::format("{}: {}\n", _doing, what);
}

// Must run while the causes of the logged lines are still noted. Afterwards a kill is forgotten,
// as it excuses one check; a full disk and broken services are kept for as long as they last, and
// damage is kept for good.
void Monkey::CheckLog() {
    for (const auto& [cause, report] : FairReports) {
        if (_causes.contains(cause)) AllowLogged(report);
    }
    for (const std::string& complaint : TakeLogComplaints()) Find(complaint);
    // A damaged file is reported at each start until its record is saved again.
    _causes.erase(Cause::Kill);
    if (!_isDiskFull) _causes.erase(Cause::FullDisk);
    if (GetScenario().Servers.Count() == 0) _causes.erase(Cause::BrokenService);
}

// ---- Fingers and keys ----

Vec2 Monkey::PlaceToTap(Node* button) {
    if (Tell) Tell("  " + button->Path());
    return Place(button);
}

Vec2 Monkey::Anywhere() {
    const Vec2 size = ScreenSize();
    return {_random.Range(0.0f, size.x - 1), _random.Range(0.0f, size.y - 1)};
}

void Monkey::TapButton() {
    const std::vector<Node*> buttons = FindButtons(*this);
    if (!buttons.empty()) Tap(PlaceToTap(Choose(_random, buttons)));
}

// Most buttons lead to shops and settings, so what leads to a game gets a turn of its own.
void Monkey::BeginSomething() {
    std::vector<Node*> buttons = FindButtons(*this);
    std::erase_if(buttons, [](Node* button) {
        const std::string path = button->Path();
        return std::ranges::none_of(WaysIntoGames, [&](const char* way) { return path.find(way) != path.npos; });
    });
    if (!buttons.empty()) Tap(PlaceToTap(Choose(_random, buttons)));
    Seconds(2);
}

// As quick as a finger can be.
void Monkey::TapButtonTwice() {
    const std::vector<Node*> buttons = FindButtons(*this);
    if (buttons.empty()) return;
    // The place is worked out once, as the first tap may already have removed the button.
    const Vec2 place = PlaceToTap(Choose(_random, buttons));
    for (int i = 0; i < 2; ++i) {
        Press(place);
        Release();
    }
}

void Monkey::TapTwoButtons() {
    const std::vector<Node*> buttons = FindButtons(*this);
    if (buttons.empty()) return;
    // Both places are found before a finger goes down, since the first press may change the
    // screen. The two may be the same button.
    const Vec2 one = PlaceToTap(Choose(_random, buttons)), other = PlaceToTap(Choose(_random, buttons));
    Press(one, 1);
    Press(other, 2);
    Release(1);
    Release(2);
}

void Monkey::UseTwoFingers() {
    Press(Anywhere(), 1);
    Press(Anywhere(), 2);
    // The first finger moves while the second rests, and they are lifted in the opposite order to
    // that in TapTwoButtons.
    MoveTo(Anywhere(), 5, 1);
    Release(2);
    Release(1);
}

void Monkey::PressBack() {
    PatientPlayer(*this).PressBack();
}

void Monkey::TypeText() {
    // Accents, a symbol, letters that run from right to left, a markup tag and a format
    // placeholder, each of which text handling may trip over.
    Type("Ünï ☂ مرحبا <b>{0}");
    Key('\r');
}

void Monkey::PlacePiece() {
    Puzzler puzzler(*this);
    if (game::DraggablePiece* piece = puzzler.FindPiece()) puzzler.TryPlace(*piece);
}

void Monkey::HoldPiece() {
    Puzzler puzzler(*this);
    game::DraggablePiece* piece = puzzler.FindPiece();
    if (!piece) return;
    puzzler.PickUp(*piece);
    // These happen while the finger still holds the piece, so that the game has to cope with a
    // drag that is interrupted.
    constexpr std::array Meanwhile = {&Monkey::PressBack, &Monkey::TurnDevice, &Monkey::LookAway, &Monkey::JumpInTime,
                                      &Monkey::Wait};
    (this->*Choose(_random, Meanwhile))();
    if (!IsFingerDown()) return;  // the game has started anew, as it does after some jumps in time
    MoveTo(Anywhere());
    Release();
}

void Monkey::FinishPicture() {
    Puzzler puzzler(*this);
    if (!puzzler.FindPiece()) return;
    try {
        // Other exceptions than runtime_error aren't caught here and end the life in Play.
        puzzler.PlayLevel();
    } catch (const std::runtime_error&) {
        // Something may lie over the board.
    }
}

void Monkey::LookForWayOut() {
    PatientPlayer(*this).GoToGallery();
}

// ---- The device ----

void Monkey::ResizeWindow() {
    const Vec2 size = ScreenSize();
    const bool isMinimised = _random.Range(0, 3) == 0;
    Press(Anywhere());
    // One time in three the width is 0, with a height as usual. The finger stays down throughout,
    // so a touch spans the change of size.
    Resize(isMinimised ? 0 : _random.Range(300, 1800), _random.Range(300, 1800));
    Frames(_random.Range(0, 30));
    Release();
    // Back to the size from before, so that the odd window doesn't stay for the deeds that follow.
    Resize(static_cast<int>(size.x), static_cast<int>(size.y));
}

void Monkey::LookAway() {
    SetFocus(false);
    Frames(_random.Range(0, 20));
    // The first factor is 0 or 1: half of the time no time passes, otherwise up to two days.
    Skip(_random.Range(0, 2) * _random.Range(0.0f, 2.0f) * SecondsADay);
    ComeBack(*this);
}

void Monkey::JumpInTime() {
    SetDate(DateTime::Now().AddDays(Choose(_random, DayJumps)));
}

void Monkey::ChangeAnswers() {
    const JsonValue answers = JsonValue::Parse(Choose(_random, Answers));
    if (Tell) Tell("  " + answers.ToText());
    host::DesktopHost::Running().GetDevice().ChangeSettings(answers);
    // The line before changes the running device; this one keeps the answers for the next start.
    GetScenario().Answers.Patch(answers);
}

void Monkey::BreakService() {
    const std::string service = Choose(_random, Services), fault(Choose(_random, services::FaultNames));
    if (Tell) Tell("  " + service + ": " + fault);
    _causes.insert(Cause::BrokenService);
    services::Server::Current().SetFault(service, fault);
    // Taking the entry out first puts it at the end. If "daily" was broken before "*", a new fault
    // for "daily" must come after "*" again, as it does in the running server.
    GetScenario().Servers.Remove(service);  // at the next start they are applied in their order
    GetScenario().Servers[service] = fault;
}

void Monkey::FillDisk() {
    // Marked at the first full disk of a run only: nothing may have been saved since then, so a
    // later mark could set the limit above what the disk holds.
    if (!_wasDiskFull) _belongings.Mark();
    _isDiskFull = _wasDiskFull = true;
    _causes.insert(Cause::FullDisk);
    FailSaves(ENOSPC);
}

void Monkey::MendEverything() {
    FailSaves(0);
    // _wasDiskFull stays set, as mending doesn't save what has failed to be saved. The causes stay
    // too, until CheckLog has read the lines they explain.
    _isDiskFull = false;
    services::Server::Current().SetFault(services::Server::AllServices, "none");
    GetScenario().Servers = JsonValue::Object();
    GetScenario().Answers = JsonValue::Object();
    host::DesktopHost::Running().GetDevice().ChangeSettings(
        JsonValue::Parse(host::Device::Asset("host/settings.json", "{}")));
}

// ---- Ends of the game ----

void Monkey::Close() {
    // Stopping comes first so that what the game logs while it closes is checked as well.
    Stop();
    CheckLog();
    // An orderly close can still save if the disk has been mended, so what counts is whether it is
    // full now. If it is, the next run may begin with the least since the mark.
    _isDiskFull ? _belongings.BeginRunAfterKill() : _belongings.BeginRun();
}

void Monkey::Open() {
    Start();
    AfterStart();
    // Either no time or five seconds, so that the next deed may strike while the game is still
    // loading.
    Seconds(_random.Range(0, 2) * 5);  // to the first screen, or not
}

void Monkey::AfterStart() {
    _hasEnded = false;
    // A full disk outlasts the restart, so the new run starts out with it and FillDisk won't move
    // the mark.
    _wasDiskFull = _isDiskFull;
    if (_draws) DrawEveryFrame();
}

void Monkey::CloseGame() {
    Close();
    Skip(_random.Range(0, 2) * _random.Range(0.0f, 3.0f) * SecondsADay);
    Open();
}

void Monkey::KillGame() {
    KillAndRestart();
    _causes.insert(Cause::Kill);
    // Unlike in Close, a disk that was full at any time of the run counts here: a killed game gets
    // no chance to catch up on its saves.
    _wasDiskFull ? _belongings.BeginRunAfterKill() : _belongings.BeginRun();
    AfterStart();
}

void Monkey::KillGameInTheMiddle() {
    // After a full disk the earlier mark must hold, as what is on the disk may date from then.
    if (!_wasDiskFull) _belongings.Mark();
    auto act = [this] {
        FinishPicture();
        for (int i = 0; i < 5; ++i) TapButton();
    };
    // The kill is set for one of the first 59 saves. On false the same run goes on, so no cause is
    // noted and the baseline stays.
    if (!KillAfterSaves(*this, _random.Range(1, 60), act)) return;
    _causes.insert(Cause::Kill);
    _belongings.BeginRunAfterKill();
    AfterStart();
}

void Monkey::DamageFile() {
    MendEverything();  // what a full disk has kept from being saved can't be told from what the damage takes
    Close();
    const std::vector<fs::path> files = FilesIn(DataFolder());
    if (files.empty()) return Open();  // the disk was full from the first start on
    const fs::path file = Choose(_random, files);
    // A record is damaged once in a life, its backups included: after "levels_data_back02", a
    // choice of "levels_data" just restarts the game.
    if (_damagedRecords.insert(RecordOf(file)).second) {
        // A generator of its own takes a single number from _random, however many the mutation
        // uses, so the later deeds don't depend on the file's content.
        std::mt19937 chance(static_cast<unsigned>(_random.Next()));
        WriteWholeFile(file, Mutated(ReadWholeFile(file), chance));
        if (Tell) Tell(fmt::format("damaged {}", fs::relative(file, DataFolder()).string()));
        _causes.insert(Cause::Damage);
        // This must come after Close, whose BeginRun leaves the baseline at the full counts.
        _belongings.BeginRunAfterDamage();
    }
    Open();
}

// The data stays, as if it had been copied.
void Monkey::ChangeDevice() {
    if (!_hasOwnDevice) NextStart().Device = Choose(_random, DeviceProfile::All()).Name;
    NextStart().Languages = {Choose(_random, Languages)};
    if (Tell) Tell(fmt::format("  {}, {}", NextStart().Device, NextStart().Languages[0]));
    Close();
    Open();
}

// The player's two devices have one cloud. They also run at the same time: now and then, what the other one has saved
// there replaces what this one has.
void Monkey::PlayOnOtherDevice() {
    const fs::path cloud = DataFolder() / "cloud", savedByOther = DataFolder().parent_path() / "saved-by-other";
    constexpr auto Replace = fs::copy_options::recursive | fs::copy_options::overwrite_existing;
    // Once the other device has left a copy, half of the calls end here: the cloud's files are
    // overwritten under the running game, with no restart.
    if (fs::exists(savedByOther) && _random.Range(0, 2) == 0) return fs::copy(savedByOther, cloud, Replace);

    GetScenario().Answers["Games"]["SignedIn"] = true;
    Close();
    // Copied after Close, so it includes what the game saves to the cloud as it stops.
    if (fs::exists(cloud)) fs::copy(cloud, savedByOther, Replace);
    // Swapped after Close, which has to set the baseline of the device that is being left. At the
    // first switch the other side is all zeros, so nothing can seem lost.
    std::swap(_belongings, _belongingsOfOtherDevice);
    for (Belongings* belongings : {&_belongings, &_belongingsOfOtherDevice})
        belongings->MayBeSpentElsewhere(Belongings::Hints);
    SwitchDevice();
    AfterStart();
}

}  // namespace vellicor::tests
