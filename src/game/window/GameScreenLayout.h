/*
 * Answers what size settings each part of the game screen has for a given level. Two kinds of
 * provider stand behind the interface: a settings asset that gives each level the same answer, and
 * a wrapper that looks at its own overrides first and passes the rest on to another provider. A
 * wrapper is a provider too, so wrappers can be stacked. Answers are returned by value, so nobody
 * holds a reference into a provider. A new part has to be added to the interface, to the struct
 * and its description, and to both providers.
 */
#pragma once

#include <optional>

#include "ui/controls/SerializedValue.h"

namespace vellicor::levels {
class LevelModel;
}

namespace vellicor::game {

using ui::LayoutElementSettings, ui::RectTransformSettings;

// The sizes of the game screen's column, from the bar at the top down to the banner. Asked for anew whenever the screen
// is laid out.
class IGameScreenLayoutProvider {
public:
    virtual ~IGameScreenLayoutProvider() = default;
    // The level is handed over so that a provider can answer differently from level to level. It
    // is a reference, so there has to be a level before the screen can be laid out.
    virtual LayoutElementSettings Header(levels::LevelModel& level) = 0;
    virtual LayoutElementSettings TopBoardEmptySpace(levels::LevelModel& level) = 0;
    virtual LayoutElementSettings Board(levels::LevelModel& level) = 0;
    virtual LayoutElementSettings BottomBoardEmptySpace(levels::LevelModel& level) = 0;
    virtual LayoutElementSettings Scroll(levels::LevelModel& level) = 0;
    // The two touch zones are given as rectangles, while the other parts are given as layout
    // elements.
    virtual RectTransformSettings ScrollExtraTouchZoneTop(levels::LevelModel& level) = 0;
    virtual RectTransformSettings ScrollExtraTouchZoneBottom(levels::LevelModel& level) = 0;
    virtual LayoutElementSettings ScrollPaddingTop(levels::LevelModel& level) = 0;
    virtual LayoutElementSettings ScrollSafeArea(levels::LevelModel& level) = 0;
    virtual LayoutElementSettings ScrollPaddingBottom(levels::LevelModel& level) = 0;
    virtual LayoutElementSettings BannerEmptySpace(levels::LevelModel& level) = 0;
};

// One value for each method of the interface, under the same name.
struct GameScreenLayout {
    // A part missing from this list would still compile, but its value could not come in through
    // the description.
    static void Describe(auto& fields) {
        fields.template Class<GameScreenLayout>();
        fields("header", &GameScreenLayout::Header);
        fields("topBoardEmptySpace", &GameScreenLayout::TopBoardEmptySpace);
        fields("board", &GameScreenLayout::Board);
        fields("bottomBoardEmptySpace", &GameScreenLayout::BottomBoardEmptySpace);
        fields("scroll", &GameScreenLayout::Scroll);
        fields("scrollExtraTouchZoneTop", &GameScreenLayout::ScrollExtraTouchZoneTop);
        fields("scrollExtraTouchZoneBottom", &GameScreenLayout::ScrollExtraTouchZoneBottom);
        fields("scrollPaddingTop", &GameScreenLayout::ScrollPaddingTop);
        fields("scrollSafeArea", &GameScreenLayout::ScrollSafeArea);
        fields("scrollPaddingBottom", &GameScreenLayout::ScrollPaddingBottom);
        fields("bannerEmptySpace", &GameScreenLayout::BannerEmptySpace);
    }

    LayoutElementSettings Header, TopBoardEmptySpace, Board, BottomBoardEmptySpace, Scroll;
    RectTransformSettings ScrollExtraTouchZoneTop, ScrollExtraTouchZoneBottom;
    LayoutElementSettings ScrollPaddingTop, ScrollSafeArea, ScrollPaddingBottom, BannerEmptySpace;
};

// The layout as a settings asset, the same for every level.
class SerializedGameScreenLayout : public ui::SerializedValue<GameScreenLayout>, public IGameScreenLayoutProvider {
public:
    // Adds no fields of its own: the layout is held by the base class, and its parts are described
    // by GameScreenLayout.
    static void Describe(auto& fields) {
        fields.template Class<SerializedGameScreenLayout, ui::SerializedValue<GameScreenLayout>>();
    }

    // The level has no name here because it has no say. Value() is asked again on each call and
    // nothing is kept between calls.
    LayoutElementSettings Header(levels::LevelModel&) override { return Value().Header; }
    LayoutElementSettings TopBoardEmptySpace(levels::LevelModel&) override { return Value().TopBoardEmptySpace; }
    LayoutElementSettings Board(levels::LevelModel&) override { return Value().Board; }
    LayoutElementSettings BottomBoardEmptySpace(levels::LevelModel&) override { return Value().BottomBoardEmptySpace; }
    LayoutElementSettings Scroll(levels::LevelModel&) override { return Value().Scroll; }
    RectTransformSettings ScrollExtraTouchZoneTop(levels::LevelModel&) override {
        return Value().ScrollExtraTouchZoneTop;
    }
    RectTransformSettings ScrollExtraTouchZoneBottom(levels::LevelModel&) override {
        return Value().ScrollExtraTouchZoneBottom;
    }
    LayoutElementSettings ScrollPaddingTop(levels::LevelModel&) override { return Value().ScrollPaddingTop; }
    LayoutElementSettings ScrollSafeArea(levels::LevelModel&) override { return Value().ScrollSafeArea; }
    LayoutElementSettings ScrollPaddingBottom(levels::LevelModel&) override { return Value().ScrollPaddingBottom; }
    LayoutElementSettings BannerEmptySpace(levels::LevelModel&) override { return Value().BannerEmptySpace; }
};

// Another layout with some parts changed:
//
//     auto layout = std::make_shared<OverrideGameScreenLayoutProvider>(resolver->GetLayoutProvider(false));
//     layout->BottomBoardEmptySpaceOverride = …;
class OverrideGameScreenLayoutProvider : public Object, public IGameScreenLayoutProvider {
public:
    // `base` must not be null: a part without an override is asked of it with no check. It may
    // itself be an override provider; then the outer overrides win, the inner ones come next, and
    // the innermost base answers last.
    explicit OverrideGameScreenLayoutProvider(std::shared_ptr<IGameScreenLayoutProvider> base)
        : _base(std::move(base)) {}

    // Empty at first, so a new wrapper answers just as its base does. An override replaces the
    // settings of its part as a whole; to change a single value, take the base's settings, alter
    // them and store the result. Only being set counts: default settings stored here still hide
    // those of the base, and a reset brings the base back.
    std::optional<LayoutElementSettings> HeaderOverride, TopBoardEmptySpaceOverride, BoardOverride,
        BottomBoardEmptySpaceOverride, ScrollOverride;
    std::optional<RectTransformSettings> ScrollExtraTouchZoneTopOverride, ScrollExtraTouchZoneBottomOverride;
    std::optional<LayoutElementSettings> ScrollPaddingTopOverride, ScrollSafeAreaOverride, ScrollPaddingBottomOverride,
        BannerEmptySpaceOverride;

    // Looks for the override at each call, so one that is set after the wrapper was handed out
    // counts from the next time the screen is laid out. While it is set, the base is not asked for
    // this part at all.
    LayoutElementSettings Header(levels::LevelModel& level) override {
        return HeaderOverride ? *HeaderOverride : _base->Header(level);
    }
    LayoutElementSettings TopBoardEmptySpace(levels::LevelModel& level) override {
        return TopBoardEmptySpaceOverride ? *TopBoardEmptySpaceOverride : _base->TopBoardEmptySpace(level);
    }
    LayoutElementSettings Board(levels::LevelModel& level) override {
        return BoardOverride ? *BoardOverride : _base->Board(level);
    }
    // With only this override set, as in the example above, the stored settings are returned here
    // while Board, Scroll and the other parts still come from the base.
    LayoutElementSettings BottomBoardEmptySpace(levels::LevelModel& level) override {
        return BottomBoardEmptySpaceOverride ? *BottomBoardEmptySpaceOverride : _base->BottomBoardEmptySpace(level);
    }
    LayoutElementSettings Scroll(levels::LevelModel& level) override {
        return ScrollOverride ? *ScrollOverride : _base->Scroll(level);
    }
    // Each zone has an override of its own, so changing the top one leaves the bottom one to the
    // base.
    RectTransformSettings ScrollExtraTouchZoneTop(levels::LevelModel& level) override {
        return ScrollExtraTouchZoneTopOverride ? *ScrollExtraTouchZoneTopOverride
                                               : _base->ScrollExtraTouchZoneTop(level);
    }
    RectTransformSettings ScrollExtraTouchZoneBottom(levels::LevelModel& level) override {
        return ScrollExtraTouchZoneBottomOverride ? *ScrollExtraTouchZoneBottomOverride
                                                  : _base->ScrollExtraTouchZoneBottom(level);
    }
    // Paddings and safe area are not balanced against each other: a larger padding here does not
    // make the other parts smaller.
    LayoutElementSettings ScrollPaddingTop(levels::LevelModel& level) override {
        return ScrollPaddingTopOverride ? *ScrollPaddingTopOverride : _base->ScrollPaddingTop(level);
    }
    LayoutElementSettings ScrollSafeArea(levels::LevelModel& level) override {
        return ScrollSafeAreaOverride ? *ScrollSafeAreaOverride : _base->ScrollSafeArea(level);
    }
    LayoutElementSettings ScrollPaddingBottom(levels::LevelModel& level) override {
        return ScrollPaddingBottomOverride ? *ScrollPaddingBottomOverride : _base->ScrollPaddingBottom(level);
    }
    LayoutElementSettings BannerEmptySpace(levels::LevelModel& level) override {
        return BannerEmptySpaceOverride ? *BannerEmptySpaceOverride : _base->BannerEmptySpace(level);
    }

private:
    // Shared, so the base lives on here even after the resolver has let it go. It is set once at
    // construction: a provider with a higher priority that is added later is not picked up by this
    // wrapper.
    std::shared_ptr<IGameScreenLayoutProvider> _base;
};

}  // namespace vellicor::game
