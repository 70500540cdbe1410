#pragma once

#include <map>
#include <string>

#include "tools/packages/Bundles.h"
#include "tools/packages/Recipe.h"

// A live event is a folder of assets/served/events. It holds up to four packages, each a NAME.bundle/ folder or a
// NAME.pack.json recipe, where NAME is banner, resources, localization or levels; the pictures of its awards; and
// event.json, in which only the type is required:
//
//     {
//       "Type": 111,
//       "Base": "sunflower",            another event, from which this one takes every package that it lacks; within a
//                                       bundle that both have, every asset, picture and text that it lacks
//       "Days": 7,
//       "Conditions": {"Levels": 8},    what a player needs besides the date, by name (EventConditionType) or number
//       "Awards": [{"Id": 1001000, "Picture": "flower", "Title": {"en": "…"}, "Value": 0}],
//       "Specific": recipe              the type's own configuration
//     }
//
// An award's picture is flower.award.svg. Its id is the first of a thousand, since each run of the event has its own.
//
// events/calendar.json says when events run (services/EventsCalendar.h):
//
//     {"Slots": [{"Week": 1, "Day": "Monday", "Events": ["sunflower", "tulip"]}, …]}
namespace vellicor::tools {

using ServedFiles = std::map<std::string, storage::Bytes>;  // by their paths on the content server

// Completes the packages that are among the files already, and adds the calendar that describes them. Throws Mistake.
void PackEvents(const BundleContext& bundles, RecipeContext recipes, ServedFiles& served);

}  // namespace vellicor::tools
