#pragma once

#include "engine/drawing/CanvasGroup.h"
#include "liveops/events/watersort/game/WaterSortFlaskBehaviour.h"

namespace vellicor::watersort {

// The field: it stands the flasks of a level in one or two rows, each on a shelf. Places count from the field's top
// left corner. Streams lie behind all flasks, and the flask that pours lies in front of the others.
class WaterSortFlasksLayoutBehaviour : public Component {
public:
    static void Describe(auto& fields) {
        using Self = WaterSortFlasksLayoutBehaviour;
        fields.template Class<Self, Component>();
        fields("parent", &Self::_parentRect);
        fields("field", &Self::_fieldRect);
        fields("content", &Self::_content);
        fields("streamParent", &Self::_streamParent);
        fields("flaskParent", &Self::_flaskParent);
        fields("shelves", &Self::_shelves);
        fields("phone", &Self::_phoneSettings);
        fields("tabletPortrait", &Self::_tabletPortraitSettings);
        fields("tabletLandscape", &Self::_tabletLandscapeSettings);
        fields("flasksForTwoRow", &Self::_flasksForTwoRow);
        fields("maxFlasksPerRow", &Self::_maxFlasksPerRow);
    }

    using Level = WaterSortEventLevelProgressDataModel;

    Event<WaterSortFlaskBehaviour*> FlaskClicked;

    void Initialize(std::shared_ptr<const FlaskStyle> style) { _style = std::move(style); }
    // Puts a level on the field, at rest. The views are kept if their number fits.
    void Show(std::shared_ptr<Level> level);
    // Lays the same level out again, for a screen that has changed.
    void UpdateLayout();
    // Shrinks the whole field, for a screen that is too short for it.
    void SetCalculatedScale(float scale) { _fieldRect->GetNode()->SetScale(scale); }
    // Shows the records as they are now.
    void UpdateFlasks();
    // Fades the flasks out and in again. The callback changes them while they can't be seen.
    std::shared_ptr<Sequence> UpdateFieldAnimated(Action onUpdateField);

    // Returns 1 for a flask in the left half, into which others pour from the right, and -1 for the rest.
    int GetDirectionForFlask(const WaterSortFlaskBehaviour& flask) const;
    const WaterSortFlasksLayoutSettings& GetLayoutSettings() const;
    Vec2 FieldSize() const;  // before the calculated scale
    Level& Data() const { return *_data; }
    const std::vector<Ref<WaterSortFlaskBehaviour>>& Flasks() const { return _flasks; }

private:
    struct Grid {
        Vec2 Field, Flask;
        float Step;  // from one flask to the next
    };
    Grid MeasureGrid() const;
    void MakeViews();
    void PlaceRow(const Grid& grid, size_t row, size_t first, size_t count, float top);

    Ref<Rectangle> _parentRect;  // bounds the field on phones
    Ref<Rectangle> _fieldRect;
    Ref<CanvasGroup> _content;
    Ref<Node> _streamParent, _flaskParent;  // both cover the field
    std::vector<Ref<Rectangle>> _shelves;   // one for each row
    WaterSortFlasksLayoutSettings _phoneSettings, _tabletPortraitSettings, _tabletLandscapeSettings;
    int _flasksForTwoRow = 6;
    int _maxFlasksPerRow = 5;

    std::shared_ptr<const FlaskStyle> _style;
    std::shared_ptr<Level> _data;
    std::vector<Ref<WaterSortFlaskBehaviour>> _flasks;
};

}  // namespace vellicor::watersort
