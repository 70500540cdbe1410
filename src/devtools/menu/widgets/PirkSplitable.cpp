/*
 * Draws rows as one group by giving each a background for its place in it. AppendRow changes the
 * row above as well as the new one, so a group grows from the top down. The bottom look is the top
 * sprite, mirrored by FlipImageY in the mesh.
 */
#include "devtools/menu/widgets/PirkSplitable.h"

namespace vellicor::devtools {

void FlipImageY::SetFlipY(bool flip) {
    if (std::exchange(_flipY, flip) != flip) MarkGeometryDirty();
}

void FlipImageY::BuildGeometry(Mesh& mesh) {
    Image::BuildGeometry(mesh);
    if (!_flipY || mesh.Vertices.empty()) return;
    const auto [low, high] = std::ranges::minmax(mesh.Vertices, {}, [](const MeshVertex& v) { return v.Position.y; });
    // Mirrors about the middle and keeps the bounds: between 10 and 30, a vertex at 12 goes to 28.
    for (MeshVertex& vertex : mesh.Vertices) vertex.Position.y = high.Position.y + low.Position.y - vertex.Position.y;
}

Node* PirkSplitable::AppendRow(const Node& row, Node* parent) {
    const int count = parent->ChildCount();
    // Looked up before the copy becomes the last child.
    auto* above = count > 0 ? parent->Child(count - 1)->Get<PirkSplitable>() : nullptr;
    Node* copy = row.Copy(parent);
    if (auto* added = copy->Get<PirkSplitable>(); added && above) {
        above->Split();
        added->SetSplited(true);
    }
    return copy;
}

void PirkSplitable::Split() {
    // A second row is Bottom until a third is appended, then Middle.
    SetSprite(_isSplited ? SplitableSpriteType::Middle : SplitableSpriteType::Top);
}

void PirkSplitable::SetSplited(bool followsRow) {
    _isSplited = followsRow;
    if (followsRow) SetSprite(SplitableSpriteType::Bottom);
}

void PirkSplitable::SetSprite(SplitableSpriteType type) {
    using Type = SplitableSpriteType;
    _type = type;
    _image->SetSprite(type == Type::Single ? _single : type == Type::Middle ? _middle : _top);
    _image->SetFlipY(type == Type::Bottom);
    if (_shortLine) _shortLine->SetActive(type == Type::Top || type == Type::Middle);
}

void PirkSplitable::SetImageType(bool isSimple) {
    _image->SetType(isSimple ? ImageType::Simple : ImageType::Sliced);
}

void DestroyRows(Node& parent) {
    // The loop runs over a copy of the list, so destroying a row can't disturb it.
    for (const auto& row : std::vector(parent.Children())) row->Destroy();
}

}  // namespace vellicor::devtools
