/*
 * Answers colour, sprite and state queries for an event by asking its theme sources in turn until
 * one has the key, with the game's theme as an optional last resort. Access hands out an object
 * that holds the event's key and the lookup options, and SourcesOf turns these into an ordered
 * list at each query. Initialize subscribes to the game's theme changes, which are passed on to
 * the stored sources before ThemeChanged is raised.
 */
#include "liveops/events/ui/SubControllerThemes.h"

#include "presentation/themes/ThemeManager.h"

namespace vellicor::events {

using presentation::ThemeManager;

namespace {

class GameThemeAccess : public IFastThemesAccess {
public:
    std::optional<Color> FindColor(const std::string& key) const override { return Global()->FindColor(key); }

    std::optional<ThemeSprite> FindSprite(const std::string& key) const override {
        ThemeSprite sprite;
        const bool isFound = ThemeManager::GetSpriteExtendedStatic(key, sprite.Picture, sprite.Ppu);
        return isFound ? std::optional(sprite) : std::nullopt;
    }

    std::optional<bool> FindState(const std::string& key) const override {
        bool state = false;
        return ThemeManager::GetStateStatic(key, state) ? std::optional(state) : std::nullopt;
    }
};

}  // namespace

class SubControllerThemes::BoundAccess : public IFastThemesAccess {
public:
    BoundAccess(Ref<SubControllerThemes> themes, EventKey event, ThemeLookup lookup)
        : _themes(std::move(themes)), _event(event), _lookup(lookup) {}

    std::optional<Color> FindColor(const std::string& key) const override {
        return First([&](const IFastThemesAccess& source) { return source.FindColor(key); });
    }
    std::optional<ThemeSprite> FindSprite(const std::string& key) const override {
        return First([&](const IFastThemesAccess& source) { return source.FindSprite(key); });
    }
    std::optional<bool> FindState(const std::string& key) const override {
        return First([&](const IFastThemesAccess& source) { return source.FindState(key); });
    }

private:
    template <class Ask>
    std::invoke_result_t<Ask, const IFastThemesAccess&> First(Ask ask) const {
        if (!_themes) return std::nullopt;
        // The list is built anew for each query, which is how a kept access notices added and
        // removed sources. Its shared pointers keep the sources alive during the loop.
        for (const Provider& source : _themes->SourcesOf(_event, _lookup)) {
            // This tests whether the optional is filled, not its value: a state of false is an
            // answer and ends the search.
            if (auto found = ask(*source)) return found;
        }
        return _lookup.UseGlobalFallback ? ask(GameThemeAccess()) : std::nullopt;
    }

    Ref<SubControllerThemes> _themes;
    EventKey _event;
    ThemeLookup _lookup;
};

void SubControllerThemes::Initialize() {
    ThemeManager::OnThemeChanged().Add(this, &SubControllerThemes::OnThemeChanged);
}

void SubControllerThemes::AddThemesProvider(uint32_t eventType, uint32_t eventId, Provider provider) {
    // OnThemeChanged reaches only sources already stored, so a new one gets the present theme
    // here. A null provider is stored too: it empties the root place and leaves the parts.
    if (provider) provider->SetTheme(ThemeManager::ThemeName());
    _providers[{eventType, eventId}].Self = std::move(provider);
}

void SubControllerThemes::AddThemesProvider(uint32_t eventType, uint32_t eventId, uint32_t part, Provider provider) {
    if (provider) provider->SetTheme(ThemeManager::ThemeName());
    auto& parts = _providers[{eventType, eventId}].Parts;
    const auto known = std::ranges::find(parts, part, &std::pair<uint32_t, Provider>::first);
    if (known == parts.end()) {
        parts.emplace_back(part, std::move(provider));
    } else {
        // Replacing in place keeps the part's rank: with parts 3, 1 a new source for 3 is still
        // asked before 1, whereas removing and adding it again would put it last.
        known->second = std::move(provider);
    }
}

void SubControllerThemes::RemoveThemesProvider(uint32_t eventType, uint32_t eventId) {
    _providers.erase({eventType, eventId});
}

void SubControllerThemes::RemoveThemesProvider(uint32_t eventType, uint32_t eventId, uint32_t part) {
    const auto entry = _providers.find({eventType, eventId});
    if (entry == _providers.end()) return;
    std::erase_if(entry->second.Parts, [&](const auto& known) { return known.first == part; });
}

std::shared_ptr<IFastThemesAccess> SubControllerThemes::Access(uint32_t eventType, uint32_t eventId,
                                                               ThemeLookup lookup) {
    return std::make_shared<BoundAccess>(this, EventKey(eventType, eventId), lookup);
}

// With a root and parts 3, 1 the default lookup gives root, 3, 1. Part 1 gives 1, root, or just 1
// without UsePartsFallback. An unknown part 9 gives the root with that fallback and nothing
// without it.
std::vector<SubControllerThemes::Provider> SubControllerThemes::SourcesOf(const EventKey& event,
                                                                          const ThemeLookup& lookup) const {
    const auto entry = _providers.find(event);
    if (entry == _providers.end()) return {};

    std::vector<Provider> sources;
    if (!lookup.Part) sources.push_back(entry->second.Self);
    for (const auto& [part, source] : entry->second.Parts) {
        if (lookup.Part ? part == *lookup.Part : lookup.UsePartsFallback) sources.push_back(source);
    }
    if (lookup.Part && lookup.UsePartsFallback) sources.push_back(entry->second.Self);
    std::erase(sources, nullptr);
    return sources;
}

void SubControllerThemes::OnThemeChanged() {
    for (const auto& [event, entry] : _providers) {
        // The default lookup covers the root and all parts, without nulls. A source's SetTheme
        // must not remove events, since the loop is walking _providers.
        for (const Provider& source : SourcesOf(event, {})) source->SetTheme(ThemeManager::ThemeName());
    }
    ThemeChanged();
}

}  // namespace vellicor::events
