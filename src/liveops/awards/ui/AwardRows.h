#pragma once

#include "engine/ui/RecyclingList.h"
#include "liveops/awards/ui/AwardCells.h"

namespace vellicor::awards {

// The title of a section, such as a year.
class AwardsTabHeaderRow : public ListCell {
public:
    static void Describe(auto& fields) {
        fields.template Class<AwardsTabHeaderRow, ListCell>();
        fields("title", &AwardsTabHeaderRow::_title);
    }

    void SetText(const std::string& text, float leftRight);
    float HeightWithin(float width) const { return _title->PreferredSizeWithin(width).y; }

private:
    Ref<Text> _title;
};

// How the cells of a tab's rows are spread.
struct AwardsRowLayout {
    float Width = 0;
    float PaddingLeft = 0, PaddingRight = 0;
    float Space = 0;
    int CountInRow = 1;

    float GetItemWidth() const {
        const auto count = static_cast<float>(CountInRow);
        return (Width - PaddingLeft - PaddingRight - Space * (count - 1)) / count;
    }
    float StartOf(int index) const { return PaddingLeft + (Space + GetItemWidth()) * static_cast<float>(index); }
};

// A shelf with a line of cups or of medals. Its height is that of its template.
class AwardsRow : public ListCell {
public:
    static void Describe(auto& fields) {
        fields.template Class<AwardsRow, ListCell>();
        fields("cellTemplate", &AwardsRow::_cellTemplate);
        fields("contentParent", &AwardsRow::_contentParent);
        fields("ornaments", &AwardsRow::_ornaments);
    }

    void SetData(const AwardList<AbstractAwardModel>& awards, const AwardsRowLayout& layout);
    void OnRelease();  // gives the pictures back

private:
    std::shared_ptr<Template> _cellTemplate;
    Ref<Node> _contentParent;
    std::vector<Ref<Rectangle>> _ornaments;  // they stand in the places that a short row leaves free

    std::vector<Ref<AwardsCellAbstract>> _cells;
};

}  // namespace vellicor::awards
