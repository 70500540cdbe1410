#pragma once

#include "engine/ui/LayoutGroup.h"

namespace vellicor::engine {

enum class GridCorner { UpperLeft, UpperRight, LowerLeft, LowerRight };
enum class GridConstraint { Flexible, FixedColumnCount, FixedRowCount };

// Arranges children in cells of one size, starting from a corner and filling along an axis. A flexible grid has as many
// columns as fit its width.
class GridLayout : public LayoutGroup {
public:
    static void Describe(auto& fields) {
        fields.template Class<GridLayout, LayoutGroup>();
        fields("cellSize", &GridLayout::_cellSize);
        fields("spacing", &GridLayout::_spacing);
        fields("startCorner", &GridLayout::_startCorner);
        fields("startAxis", &GridLayout::_startAxis);
        fields("constraint", &GridLayout::_constraint);
        fields("constraintCount", &GridLayout::_constraintCount);
    }

    Vec2 CellSize() const { return _cellSize; }
    void SetCellSize(Vec2 size) { Set(_cellSize, size); }
    Vec2 Spacing() const { return _spacing; }
    void SetSpacing(Vec2 spacing) { Set(_spacing, spacing); }
    void SetStartCorner(GridCorner corner) { Set(_startCorner, corner); }
    void SetStartAxis(Axis axis) { Set(_startAxis, axis); }
    void SetConstraint(GridConstraint constraint) { Set(_constraint, constraint); }
    void SetConstraintCount(int count) { Set(_constraintCount, count); }

protected:
    void Measure(Axis axis) override;
    void Arrange(Axis axis) override;

private:
    int ColumnsInWidth() const;
    int RowsInHeight() const;

    Vec2 _cellSize{100, 100}, _spacing;
    GridCorner _startCorner = GridCorner::UpperLeft;
    Axis _startAxis = Axis::Horizontal;
    GridConstraint _constraint = GridConstraint::Flexible;
    int _constraintCount = 2;  // below 1 counts as 1
};

}  // namespace vellicor::engine
