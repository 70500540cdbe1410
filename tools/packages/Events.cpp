/*
 * Turns each event folder into a calendar entry, completes its packages and stores the serialized
 * calendar among the served files. An EventReader reads one event's description and then looks up
 * its packages, merging a bundle with that of the base where both have one. Packages and award
 * pictures must be among the served files beforehand, since they are looked up there by path. Once
 * the events are known, award ids are checked across all of them, and then the slots in their
 * order.
 */
#include "tools/packages/Events.h"

#include <algorithm>
#include <set>

#include "core/data/CrcCalculator.h"
#include "core/extensions/TextExtensions.h"
#include "services/EventsCalendar.h"
#include "storage/serializer/JexoSerializer.h"
#include "tools/packages/Records.h"

namespace vellicor::tools {

namespace {

namespace fs = std::filesystem;
using namespace services;
using events::EventPackageType;

class EventReader {
public:
    EventReader(const std::string& name, const BundleContext& bundles, RecipeContext recipes, ServedFiles& served)
        : _bundles(bundles),
          _recipes(std::move(recipes)),
          _served(served),
          _folder("events/" + name),
          _place(bundles.Sources / _folder / "event.json"),
          _event{.Name = name} {
        // Recipes within event.json name files from its folder, and mistakes in them cite it.
        _recipes.Place = _place;
    }

    CalendarEvent Read() {
        const Json description = Json::Parse(ReadFile(_place), _place);
        for (const auto& [key, value] : description.Members()) ReadMember(key, value);
        Require(_event.Type > 0 && _event.Type < EventsCalendar::TypeIds, description, "expected a Type of 1 to 999");
        Require(_event.Days > 0 && _event.Days <= EventsCalendar::LongestDays, description, "expected 1 to 28 Days");
        // Packages come last, because Base may stand anywhere in the file and must be known by
        // now.
        for (EventPackageType type : EnumValues<EventPackageType>()) AddPackage(type);
        return _event;
    }

private:
    void Require(bool holds, const Json& value, const std::string& mistake) const {
        if (!holds) throw Mistake(_place, value.Line(), mistake);
    }

    void ReadMember(const std::string& key, const Json& value) {
        if (key == "Base") return ReadBase(value);
        if (key == "Conditions") return ReadConditions(value);
        if (key == "Specific") {
            _event.Specific = PackRecipe(value, _recipes);
            return;
        }
        // ReadField could fill other fields of the event too, such as Name or Packages, so the
        // keys that may reach it are listed here.
        Require(key == "Type" || key == "Days" || key == "Awards", value, "'" + key + "' has no meaning here");
        ReadField(key, value, _place, ClassOf<CalendarEvent>(), &_event);
        if (key == "Awards") ResolveAwards(value);
    }

    void ReadBase(const Json& name) {
        _baseFolder = "events/" + name.Text(_place);
        const std::string place = _bundles.Sources / _baseFolder / "event.json";
        Require(fs::exists(place), name, "no event is called '" + name.Text(_place) + "'");
        // AddPackage looks no further than the one base. This also means that a base's own bundles
        // are never replaced by merged ones, so their sizes and checksums hold whichever event is
        // read first.
        Require(!Json::Parse(ReadFile(place), place).Find("Base"), name, "a base can't have a base of its own");
    }

    void ReadConditions(const Json& conditions) {
        for (const auto& [name, value] : conditions.Members()) {
            const auto named = EnumValue<events::EventConditionType>(name);
            // A name that is no enumerator is read as a number: "12" gives 12, while plain words
            // give 0 and are refused below.
            const uint32_t kind = named ? static_cast<uint32_t>(*named) : std::atoi(name.c_str());
            Require(kind != 0 && value.Number(_place) >= 0, value, "'" + name + "' is no condition");
            _event.Conditions[kind] = static_cast<uint32_t>(value.Number(_place));
        }
    }

    void ResolveAwards(const Json& awards) {
        for (CalendarAward& award : _event.Awards) {
            Require(award.Id >= CalendarAward::FirstId && award.Id <= CalendarAward::LastId &&
                        award.Id % CalendarAward::IdsOfOne == 0,
                    awards, "an award's Id is a whole thousand from 1000000 to 1999000");
            // The picture flower of the event tulip becomes events/tulip/flower, and
            // awards/events/tulip/flower/thumbnail.bundle has to be served already.
            award.Picture = _folder + "/" + award.Picture;
            Require(_served.contains("awards/" + award.Picture + "/thumbnail.bundle"), awards,
                    "there is no " + award.Picture + ".award.svg");
        }
    }

    // Returns the path under which a folder's package is served, or an empty one.
    std::string FindPackage(const std::string& folder, EventPackageType type) const {
        const std::string path = folder + "/" + core::ToLowerInvariant(EnumName(type));
        return _served.contains(path) ? path : _served.contains(path + ".bundle") ? path + ".bundle" : "";
    }

    void AddPackage(EventPackageType type) {
        const std::string own = FindPackage(_folder, type);
        const std::string inherited = _baseFolder.empty() ? "" : FindPackage(_baseFolder, type);
        // Two bundles are merged from their folders, whose paths equal the served ones, with the
        // event's own first so that its items win. Any other package of its own replaces the
        // inherited one whole.
        if (own.ends_with(".bundle") && inherited.ends_with(".bundle")) {
            _served[own] = MergeBundle({own, inherited}, _bundles);
        }
        const std::string& path = own.empty() ? inherited : own;
        if (path.empty()) return;
        // Size and checksum are taken after the merge, so that they match the bytes that get
        // served. An inherited package keeps the base's path and is not copied.
        const storage::Bytes& bytes = _served.at(path);
        _event.Packages.push_back({.PackageType = type,
                                   .SizeBytes = static_cast<uint32_t>(bytes.size()),
                                   .Url = path,
                                   .Crc = core::CrcCalculator::GetCrc(bytes)});
    }

    const BundleContext& _bundles;
    RecipeContext _recipes;
    ServedFiles& _served;
    const std::string _folder, _place;
    std::string _baseFolder;
    CalendarEvent _event;
};

// The set sorts the names, so the calendar doesn't depend on the order in which the file system
// lists them. Entries without an event.json, such as calendar.json, are passed over.
std::set<std::string> EventsIn(const fs::path& folder) {
    std::set<std::string> names;
    for (const fs::directory_entry& entry : fs::directory_iterator(folder)) {
        if (fs::exists(entry.path() / "event.json")) names.insert(entry.path().filename());
    }
    return names;
}

void CheckAwardIds(const EventsCalendar& calendar, const fs::path& folder) {
    std::map<uint32_t, std::string> owners;
    for (const CalendarEvent& event : calendar.Events) {
        for (const CalendarAward& award : event.Awards) {
            // An id that is there already stays with its first owner, whom the message names. One
            // repeated within a single event is refused as well.
            const auto [owner, isNew] = owners.emplace(award.Id, event.Name);
            if (isNew) continue;
            throw Mistake(folder / event.Name / "event.json", 0,
                          "the award " + std::to_string(award.Id) + " belongs to " + owner->second);
        }
    }
}

// Returns what is wrong with a slot, given the slots before it, or an empty text.
std::string CheckSlot(const EventsCalendar& calendar, size_t index) {
    const CalendarSlot& slot = calendar.Slots[index];
    if (slot.Week < 1 || slot.Week > EventsCalendar::WeeksOfRound) {
        return "expected a Week of 1 to " + std::to_string(EventsCalendar::WeeksOfRound);
    }
    if (slot.Events.empty()) return "there are no Events";
    for (const std::string& name : slot.Events) {
        // The lookups below dereference Find unchecked, which this line and the checks of the
        // earlier slots allow.
        if (!calendar.Find(name)) return "no event is called '" + name + "'";
        if (calendar.Find(name)->Type != calendar.Find(slot.Events[0])->Type) return "its events differ in type";
    }
    for (const CalendarSlot& earlier : std::span(calendar.Slots).first(index)) {
        if (earlier.Week != slot.Week) continue;
        if (earlier.Day == slot.Day) return "that day is taken";
        // Week 1 can hold an event of type 111 on Monday and one of type 112 on Tuesday, but not
        // two of type 111.
        const bool isSameType = calendar.Find(earlier.Events[0])->Type == calendar.Find(slot.Events[0])->Type;
        if (isSameType) return "that week has an event of this type already";
    }
    return {};
}

}  // namespace

void PackEvents(const BundleContext& bundles, RecipeContext recipes, ServedFiles& served) {
    const fs::path folder = bundles.Sources / "events";
    const std::string place = folder / "calendar.json";
    const Json authored = Json::Parse(ReadFile(place), place);
    const Json* slots = authored.Find("Slots");
    // The calendar has a field for Events too, but that is filled from the folders, so the file
    // may not set it.
    if (!slots || authored.Members().size() != 1) throw Mistake(place, authored.Line(), "expected Slots, and no more");

    EventsCalendar calendar;
    ReadFields(authored, place, ClassOf<EventsCalendar>(), &calendar);
    for (const std::string& name : EventsIn(folder)) {
        calendar.Events.push_back(EventReader(name, bundles, recipes, served).Read());
    }
    CheckAwardIds(calendar, folder);
    for (size_t index = 0; index < calendar.Slots.size(); ++index) {
        const std::string mistake = CheckSlot(calendar, index);
        if (!mistake.empty()) throw Mistake(place, slots->Items()[index].Line(), mistake);
    }
    served[EventsCalendar::ServedPath] = storage::JexoSerializer::Serialize(calendar);
}

}  // namespace vellicor::tools
