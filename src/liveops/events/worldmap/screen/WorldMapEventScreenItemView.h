#pragma once

#include "engine/ui/Button.h"
#include "liveops/events/worldmap/records/WorldMapBalanceData.h"
#include "liveops/events/worldmap/records/WorldMapRecords.h"
#include "liveops/events/worldmap/screen/WorldMapEventScreenLayout.h"
#include "liveops/events/worldmap/screen/WorldMapEventScreenWord.h"
#include "ui/controls/TextPill.h"

namespace vellicor::worldmap {

// One row of the map: an island with its point and name, and the route that leads to it from the row above. The template
// shows an even row; an odd one is its mirror image.
class WorldMapEventScreenItemView : public Component {
public:
    using ClickHandler = std::function<void(const std::string& levelId, const Area& button)>;

    // The island of the points with this name id.
    struct Place {
        static void Describe(auto& fields) {
            fields.template Class<Place>();
            fields("nameId", &Place::NameId);
            fields("picture", &Place::Picture);
        }
        std::string NameId;
        std::shared_ptr<Sprite> Picture;
    };

    static void Describe(auto& fields) {
        using Self = WorldMapEventScreenItemView;
        fields.template Class<Self, Component>();
        fields("cost", &Self::_cost);
        fields("buttons", &Self::_buttons);
        fields("lockedState", &Self::_lockedState);
        fields("unlockedState", &Self::_unlockedState);
        fields("finishedState", &Self::_finishedState);
        fields("word", &Self::_wordPrefab);
        fields("name", &Self::_name);
        fields("words", &Self::_wordsContainer);
        fields("status", &Self::_status);
        fields("highlightBackground", &Self::_highlightBackground);
        fields("island", &Self::_island);
        fields("places", &Self::_places);
        fields("ornament", &Self::_ornament);
        fields("ornaments", &Self::_ornaments);
        fields("route", &Self::_route);
        fields("mirrored", &Self::_mirrored);
    }

    void Initialize(size_t index, const WorldMapBalancePoint& point, const std::string& name, PointStatus status);
    void UpdateStatus(PointStatus status);
    void ApplyLayout(const WorldMapEventScreenLayoutValues& values);
    const std::string& LevelId() const { return _levelId; }

    void Subscribe(const ClickHandler& onClicked);
    void Unsubscribe();

private:
    void ShowScenery(size_t index, const std::string& nameId);
    void SetName(const std::string& name, bool isLocked);

    Ref<ui::TextPill> _cost;
    std::vector<Ref<Button>> _buttons;
    std::vector<Ref<Node>> _lockedState, _unlockedState, _finishedState;  // a part may be in two of these
    std::shared_ptr<Template> _wordPrefab;
    Ref<Rectangle> _name, _status;
    Ref<Node> _wordsContainer, _highlightBackground;
    Ref<Image> _island, _ornament;
    std::vector<Place> _places;                       // a point that has none takes one by its position
    std::vector<std::shared_ptr<Sprite>> _ornaments;  // they take turns in the sea beside the islands
    Ref<Node> _route;
    std::vector<Ref<Node>> _mirrored;  // the row's body, and the parts in it that must not be mirrored with it

    std::string _levelId;
    bool _isOdd = false;
};

}  // namespace vellicor::worldmap
