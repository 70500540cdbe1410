#pragma once

#include <array>

#include "engine/Event.h"
#include "engine/drawing/LineRenderer.h"

// Aids for authors that draw colour spaces in a scene. A colour lies at (r, g, b) times a scale, and the figures take
// the colours of their places, also when they are moved by hand.
namespace vellicor::ui {

class ColorLine : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<ColorLine, Component>();
        fields("scale", &ColorLine::Scale);
    }

    float Scale = 10;

    // An end that is null becomes a new child, "Point1" or "Point2".
    void Init(Node* point1, Node* point2);
    void SetLineWidth(float size) {
        _size = size;
        Line().SetWidth(size, size);
    }
    // The ends count from 0.
    void SetPosition(int end, Vec3 position);
    void SetColor(int end, const Color& color);

    void OnUpdate() override;

private:
    LineRenderer& Line() { return *GetNode()->GetOrAdd<LineRenderer>(); }
    void UpdatePointState(int end);

    float _size = 1;
    std::array<Ref<Node>, 2> _points;
};

class ColorPoint : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<ColorPoint, Component>();
        fields("scale", &ColorPoint::Scale);
    }

    float Scale = 10;

    void SetColor(const Color& color) { Dot().SetColor(color, color); }
    void SetPosition(Vec3 position, float size);

    void OnUpdate() override;

private:
    LineRenderer& Dot() { return *GetNode()->GetOrAdd<LineRenderer>(); }

    Vec3 _prevPosition;
};

// Watches four points and tells when one of them has moved.
class Tetrahedron : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<Tetrahedron, Component>(); }

    Event<> ChangeEvent;

    // These throw std::invalid_argument for anything but four points.
    Vec3 GetVertex(int index) const { return _vertices[Checked(index)]; }
    void SetVertex(int index, Vec3 position);
    void SetTransforms(const std::vector<Node*>& transforms);

    void OnUpdate() override;

private:
    static constexpr int VertexCount = 4;
    static int Checked(int index);

    std::array<Ref<Node>, VertexCount> _transforms;
    std::array<Vec3, VertexCount> _vertices;
};

// A parent that is null stands for the scene.
struct DrawUtils {
    static ColorPoint* CreatePoint(const Color& color, float diameter, Node* parent, float scale);
    static ColorPoint* CreatePoint(Vec3 position, const Color& color, float diameter, Node* parent, float scale);
    static Node* CreatePointObject(Vec3 position, Node* parent, float scale, std::string name = {});
    static ColorLine* CreateLine(Node* start, Node* end, Node* parent, float scale, float lineSize);
    static ColorLine* CreateLine(const Color& start, const Color& end, Node* parent, float scale, float lineSize);

    // Each does nothing while its figure is in the scene already.
    static void CreateColorCube(float scale, float lineSize);
    static void CreateTetrahedron(const std::vector<Color>& colors, float scale, float lineSize);  // of the first four
};

}  // namespace vellicor::ui
