/*
 * Builds lines, dots and wireframes coloured by position, and keeps them true as nodes move.
 * DrawUtils creates the nodes and components, sets the scale and hands over the end points; from
 * then on the OnUpdate methods compare node positions with what was last drawn or stored. The
 * lines of a figure share its corner nodes, so moving one corner redraws and recolours each line
 * that ends there. The tetrahedron watches those same corners and raises ChangeEvent.
 */
#include "ui/controls/colorcube/ColorFigures.h"

#include <fmt/format.h>

#include "engine/Application.h"
#include "engine/Scenes.h"

namespace vellicor::ui {

namespace {

constexpr float FigureScale = 10;

bool IsSamePlace(Vec3 a, Vec3 b) {
    // The limit applies to the squared length, so places less than 0.00001 apart count as the same
    // and float noise causes no redraw.
    return (a - b).LengthSquared() < 1e-10f;
}

// Undoes the scaling of a place: (10, 5, 0) at scale 10 gives (1, 0.5, 0), fully opaque. The scale
// must not be 0.
Color ColorOfPlace(Vec3 place, float scale) {
    return {place.x / scale, place.y / scale, place.z / scale, 1};
}

Vec3 PlaceOfColor(const Color& color) {
    return {color.r, color.g, color.b};
}

Node* AddFigureNode(Node* parent, std::string name) {
    return (parent ? parent : App().GetScenes().Root())->AddChild(std::move(name));
}

// Returns the figure's corners; none if a figure of that name exists.
std::vector<Node*> CreateFigure(const char* name, const std::vector<Vec3>& corners,
                                std::initializer_list<std::pair<int, int>> edges, float scale, float lineSize) {
    // The empty result also keeps CreateTetrahedron from attaching its component a second time.
    if (App().GetScenes().Root()->Find(name)) return {};
    Node* figure = AddFigureNode(nullptr, name);
    std::vector<Node*> points;
    for (Vec3 corner : corners) points.push_back(DrawUtils::CreatePointObject(corner, figure, FigureScale));
    // Edges are pairs of indices into the corners, unchecked here, so the points are made first
    // and in the same order.
    for (auto [from, to] : edges) DrawUtils::CreateLine(points[from], points[to], figure, scale, lineSize);
    return points;
}

}  // namespace

void ColorLine::Init(Node* point1, Node* point2) {
    _points = {point1 ? point1 : GetNode()->AddChild("Point1"), point2 ? point2 : GetNode()->AddChild("Point2")};
    // Two entries must exist before UpdatePointState can set them by index.
    Line().SetPoints({{}, {}});
    Line().SetCapVertices(8);
    Line().SetWidth(_size, _size);
    UpdatePointState(0);
    UpdatePointState(1);
}

// Moves line and node together, so the next OnUpdate finds no difference and keeps a colour set by
// hand.
void ColorLine::SetPosition(int end, Vec3 position) {
    Line().SetPoint(end, position);
    _points.at(end)->SetPosition(position);
}

void ColorLine::SetColor(int end, const Color& color) {
    // The renderer takes both colours at once, so the other end is given its present one.
    Line().SetColor(end == 0 ? color : Line().StartColor(), end == 1 ? color : Line().EndColor());
}

void ColorLine::UpdatePointState(int end) {
    Vec3 place = _points[end]->Position();
    Line().SetPoint(end, place);
    SetColor(end, ColorOfPlace(place, Scale));
}

void ColorLine::OnUpdate() {
    for (int end : {0, 1}) {
        // An end without a node is skipped, as both are before Init.
        if (_points[end] && !IsSamePlace(_points[end]->Position(), Line().Points()[end])) UpdatePointState(end);
    }
}

void ColorPoint::SetPosition(Vec3 position, float size) {
    GetNode()->SetPosition(position);
    Dot().SetCapVertices(8);
    Dot().SetWidth(size, size);
    // Both points are equal: the line has no length, and its round caps alone make a dot as wide
    // as the size.
    Dot().SetPoints({position, position});
}

void ColorPoint::OnUpdate() {
    Vec3 place = GetNode()->Position();
    if (IsSamePlace(place, _prevPosition)) return;
    _prevPosition = place;
    Dot().SetPoints({place, place});
    SetColor(ColorOfPlace(place, Scale));
}

int Tetrahedron::Checked(int index) {
    if (index >= 0 && index < VertexCount) return index;
    throw std::invalid_argument(fmt::format("Index is out of valid range. Must be in range [0, {})", VertexCount));
}

void Tetrahedron::SetVertex(int index, Vec3 position) {
    _vertices[Checked(index)] = position;
    _transforms[index]->SetPosition(position);
}

void Tetrahedron::SetTransforms(const std::vector<Node*>& transforms) {
    if (std::ssize(transforms) != VertexCount) {
        throw std::invalid_argument(fmt::format("Expected {} transforms, but got {}", VertexCount, transforms.size()));
    }
    std::ranges::copy(transforms, _transforms.begin());
    ChangeEvent();
}

void Tetrahedron::OnUpdate() {
    // Corners that move in the same update raise one event, after the loop has stored them, so a
    // listener does not read a half-updated shape.
    bool hasChanged = false;
    for (int i = 0; i < VertexCount; ++i) {
        if (!_transforms[i] || IsSamePlace(_vertices[i], _transforms[i]->WorldPosition())) continue;
        _vertices[i] = _transforms[i]->WorldPosition();
        hasChanged = true;
    }
    if (hasChanged) ChangeEvent();
}

ColorPoint* DrawUtils::CreatePoint(const Color& color, float diameter, Node* parent, float scale) {
    return CreatePoint(PlaceOfColor(color), color, diameter, parent, scale);
}

ColorPoint* DrawUtils::CreatePoint(Vec3 position, const Color& color, float diameter, Node* parent, float scale) {
    auto* point = AddFigureNode(parent, "Point_" + TextForm<Color>::Print(color))->Add<ColorPoint>();
    point->Scale = scale;
    point->SetColor(color);
    point->SetPosition(position * scale, diameter);
    return point;
}

Node* DrawUtils::CreatePointObject(Vec3 position, Node* parent, float scale, std::string name) {
    if (name.empty()) name = fmt::format("Point [{},{},{}]", position.x, position.y, position.z);
    Node* point = AddFigureNode(parent, std::move(name));
    point->SetPosition(position * scale);
    return point;
}

ColorLine* DrawUtils::CreateLine(Node* start, Node* end, Node* parent, float scale, float lineSize) {
    auto* line = AddFigureNode(parent, "Line " + start->Name() + "-" + end->Name())->Add<ColorLine>();
    line->GetNode()->SetWorldPosition(start->WorldPosition());
    // Init colours the ends by dividing their places by Scale, so that is set first.
    line->Scale = scale;
    line->SetLineWidth(lineSize);
    line->Init(start, end);
    return line;
}

ColorLine* DrawUtils::CreateLine(const Color& start, const Color& end, Node* parent, float scale, float lineSize) {
    std::string name = "Line " + TextForm<Color>::Print(start) + "-" + TextForm<Color>::Print(end);
    auto* line = AddFigureNode(parent, std::move(name))->Add<ColorLine>();
    line->GetNode()->SetWorldPosition(PlaceOfColor(start) * scale);
    line->Scale = scale;
    line->SetLineWidth(lineSize);
    line->Init(nullptr, nullptr);
    // Init has just added the end nodes; they are placed here and then given the exact colours,
    // alpha included.
    line->SetPosition(0, PlaceOfColor(start) * scale);
    line->SetPosition(1, PlaceOfColor(end) * scale);
    line->SetColor(0, start);
    line->SetColor(1, end);
    return line;
}

void DrawUtils::CreateColorCube(float scale, float lineSize) {
    // Corners 0 to 7 are black, white, red, green, blue, cyan, magenta and yellow. Each of the
    // twelve edges changes one channel, such as {3, 7}, green to yellow, which adds red.
    CreateFigure("ColorCube", {{0, 0, 0}, {1, 1, 1}, {1, 0, 0}, {0, 1, 0}, {0, 0, 1}, {0, 1, 1}, {1, 0, 1}, {1, 1, 0}},
                 {{0, 2}, {0, 3}, {0, 4}, {1, 5}, {1, 6}, {1, 7}, {3, 7}, {7, 2}, {2, 6}, {4, 5}, {5, 3}, {4, 6}},
                 scale, lineSize);
}

void DrawUtils::CreateTetrahedron(const std::vector<Color>& colors, float scale, float lineSize) {
    if (colors.size() < 4) return;
    std::vector<Vec3> corners;
    std::transform(colors.begin(), colors.begin() + 4, std::back_inserter(corners), PlaceOfColor);
    std::vector<Node*> points =
        CreateFigure("Tetrahedron", corners, {{0, 1}, {1, 2}, {2, 0}, {0, 3}, {1, 3}, {2, 3}}, scale, lineSize);
    if (!points.empty()) points.front()->Parent()->Add<Tetrahedron>()->SetTransforms(points);
}

}  // namespace vellicor::ui
