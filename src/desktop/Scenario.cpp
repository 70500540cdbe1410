/*
 * Builds scenarios from the JSON texts in the asset bundle. Load collects the texts by name;
 * ParseScenario then follows the chain of bases down to its end and, on the way back, lays each
 * file's members over what its base gave, so a file wins over its base. TakeMember checks answers
 * and kinds of progress as it reads them, which reports a mistake before an application is made.
 * The result holds changes, which are applied to the device only at launch.
 */
#include "desktop/Scenario.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>
#include <map>
#include <ranges>
#include <stdexcept>

#include "desktop/Progress.h"
#include "engine/assets/BundleFile.h"
#include "host/HostSettings.h"

namespace vellicor::desktop {

namespace {

using ScenarioTexts = std::map<std::string, std::string>;  // by name

// The scenario itself has depth 0, so it may stand on 16 bases; a seventeenth throws. A file that
// names itself as its base ends there too.
constexpr int MostBases = 16;

ScenarioTexts ReadScenarioTexts(const std::string& assetsFolder) {
    constexpr std::string_view Folder = "scenarios/", Ending = ".json";
    auto bundle = BundleFile::Open(assetsFolder + "/data.bundle");
    ScenarioTexts texts;
    for (size_t i = 0; i < bundle->Entries().size(); ++i) {
        const std::string& path = bundle->Entries()[i].Name;
        if (!path.starts_with(Folder) || !path.ends_with(Ending)) continue;
        // "scenarios/five-pictures.json" has 28 characters; without the 10 in front and the 5 at
        // the end, the 13 of "five-pictures" remain. The two parts can't overlap, so the
        // subtraction doesn't wrap around.
        std::string name = path.substr(Folder.size(), path.size() - Folder.size() - Ending.size());
        texts[name] = bundle->Bytes(static_cast<int>(i));
    }
    return texts;
}

// Unlike a patch, this keeps nulls: they are meant for the shipped files.
void AddChanges(JsonValue& changes, const JsonValue& more) {
    if (!more.IsObject()) throw JsonError("an object is expected in place of " + more.ToText());
    for (const auto& [key, value] : more.Members()) {
        // Merges only where both sides are objects: {"a": {"x": 1}} and {"a": {"y": 2}} give both
        // members, while {"a": 3} replaces the object.
        if (value.IsObject() && std::as_const(changes)[key].IsObject()) {
            AddChanges(changes[key], value);
        } else {
            changes[key] = value;
        }
    }
}

void TakeMember(Scenario& scenario, const std::string& key, const JsonValue& value) {
    if (key == "About") {
        scenario.About = value.To<std::string>();
    } else if (key == "Date") {
        scenario.Date = DateTime::Parse(value.To<std::string>());
    } else if (key == "Configuration") {
        AddChanges(scenario.Configuration, value);
    } else if (key == "Answers") {
        // Tried out on a temporary HostSettings that is then dropped, so a wrong answer is
        // reported along with the name of the scenario's file.
        host::HostSettings().Change(value);  // throws for what the desktop cannot answer
        AddChanges(scenario.Answers, value);
    } else if (key == "Servers") {
        AddChanges(scenario.Servers, value);
    } else if (key == "Progress") {
        for (const auto& member : value.Members()) Progress::Named(member.first);  // throws for an unknown kind
        AddChanges(scenario.Progress, value);
    } else if (key != "Base") {
        // "Base" passes without effect, because ParseScenario has followed it already. A misspelt
        // key ends up here.
        throw std::invalid_argument("a scenario has no \"" + key + "\"");
    }
}

Scenario ParseScenario(const ScenarioTexts& texts, const std::string& name, int depth) {
    auto text = texts.find(name);
    if (text == texts.end()) {
        throw std::invalid_argument(
            fmt::format("there is no scenario '{}'; there are {}", name, fmt::join(std::views::keys(texts), ", ")));
    }
    // Each level adds its own file to the message, so a mistake in a base names the whole chain,
    // from the scenario that was asked for down to the base.
    try {
        if (depth > MostBases) throw std::invalid_argument("its bases go round in a circle");
        const JsonValue file = JsonValue::Parse(text->second);
        if (!file["About"].IsText()) throw std::invalid_argument("\"About\" is missing");
        Scenario scenario = Scenario::Undisturbed();
        // Find tells a missing "Base" from a null one: without the key the scenario stays
        // Undisturbed, with null it starts from no changes at all, and a name brings in that
        // scenario, including its date.
        if (const JsonValue* base = file.Find("Base")) {
            scenario = base->IsNone() ? Scenario() : ParseScenario(texts, base->To<std::string>(), depth + 1);
        }
        for (const auto& [key, value] : file.Members()) TakeMember(scenario, key, value);
        return scenario;
    } catch (const std::exception& error) {
        throw std::invalid_argument(fmt::format("assets/scenarios/{}.json: {}", name, error.what()));
    }
}

}  // namespace

void Scenario::MoveTo(DateTime date) {
    constexpr int64_t secondsOfDay = 24 * 60 * 60;
    // Without a date of its own, a scenario has no day to count from, and its events stay where
    // they are. Midnight counts as a date without a time: moving a scenario of 10:00 to 2026-03-10
    // gives 2026-03-10T10:00.
    if (Date) {
        // Both sides are cut to whole days before subtracting. So 23 hours that cross into the
        // next day count as one day, where dividing the difference would give none.
        EventsLater += date.UnixSeconds() / secondsOfDay - Date->UnixSeconds() / secondsOfDay;
        // What the player has done a few hours before needs the same time of day.
        if (date.TimeOfDay() == TimeSpan()) date = date + Date->TimeOfDay();
    }
    Date = date;
}

Scenario Scenario::Undisturbed() {
    Scenario scenario;
    // These are changes like those in a file, laid down first, so a scenario can switch any of
    // them on again by setting the same key. An empty JsonValue is a null, which removes the key
    // from the shipped configuration.
    scenario.Configuration["affirmation_mode"] = 0;
    scenario.Configuration["daily_streak"] = 0;
    scenario.Configuration["gs_animations"] = JsonValue();
    scenario.Configuration["stage_celebration"] = JsonValue();
    scenario.Configuration["rate_us_enabled"] = 0;
    scenario.Configuration["events_book_story_enabled"] = 0;
    scenario.Configuration["events_preparation_enabled"] = 0;
    // Set inside the nested object, so the patch leaves the other members of the outer one as
    // shipped.
    scenario.Configuration["iap_economy"]["iap_economy"] = 0;
    scenario.Configuration["events_postcard_enabled"] = 0;
    scenario.Configuration["events_postcards_leaderboards_enabled"] = 0;
    scenario.Configuration["events_teamgoal_enabled"] = 0;
    scenario.Configuration["events_watersort_enabled"] = 0;
    scenario.Configuration["world_map_module"]["enabled"] = 0;
    scenario.Configuration["tournaments_enabled"] = 0;
    scenario.Configuration["tdg_silent"] = true;
    scenario.Configuration["special_levels"] = JsonValue::Parse(R"({"levels_availability": 0})");
    return scenario;
}

Scenario Scenario::Load(const std::string& assetsFolder, const std::string& name) {
    return ParseScenario(ReadScenarioTexts(assetsFolder), name, 0);
}

std::vector<std::string> Scenario::Names(const std::string& assetsFolder) {
    std::vector<std::string> names;
    // The map is sorted, so the names come in alphabetical order. The texts aren't parsed here,
    // and a mistake in one shows only in Load.
    for (const auto& [name, text] : ReadScenarioTexts(assetsFolder)) names.push_back(name);
    return names;
}

}  // namespace vellicor::desktop
