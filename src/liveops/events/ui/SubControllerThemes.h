#pragma once

#include <map>

#include "engine/Event.h"
#include "liveops/events/ui/EventThemes.h"

namespace vellicor::events {

// Who is asked for a key of an event, and in which order.
struct ThemeLookup {
    std::optional<uint32_t> Part = {};  // this part is asked first; without one, the event's root source
    bool UseGlobalFallback = true;      // the game's theme is asked last
    bool UsePartsFallback = true;       // in between: all parts after the root, or the root after a part
};

// Keeps the theme sources of all events, a root and numbered parts for each, on the game's current theme.
//
//     themes.AddThemesProvider(type, id, bannerData->Themes);
//     std::optional<Color> color = themes.Access(type, id)->FindColor("um_sort_action_sheet_text");
class SubControllerThemes : public Object {
public:
    using Provider = std::shared_ptr<IEventThemesProvider>;

    void Initialize();

    Event<> ThemeChanged;  // raised once all sources have switched

    // Each replaces an earlier source in its place.
    void AddThemesProvider(uint32_t eventType, uint32_t eventId, Provider provider);
    void AddThemesProvider(uint32_t eventType, uint32_t eventId, uint32_t part, Provider provider);
    void RemoveThemesProvider(uint32_t eventType, uint32_t eventId);  // the root and all parts
    void RemoveThemesProvider(uint32_t eventType, uint32_t eventId, uint32_t part);

    // Never returns null. The access may be kept: it also sees sources that are added or removed later.
    std::shared_ptr<IFastThemesAccess> Access(uint32_t eventType, uint32_t eventId, ThemeLookup lookup = {});

private:
    class BoundAccess;
    using EventKey = std::pair<uint32_t, uint32_t>;

    struct EventThemeProvider {
        Provider Self;
        std::vector<std::pair<uint32_t, Provider>> Parts;  // in the order of adding
    };

    std::vector<Provider> SourcesOf(const EventKey& event, const ThemeLookup& lookup) const;
    void OnThemeChanged();

    std::map<EventKey, EventThemeProvider> _providers;
};

}  // namespace vellicor::events
