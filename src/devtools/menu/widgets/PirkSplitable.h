#pragma once

#include "engine/drawing/Image.h"

namespace vellicor::devtools {

// An image that can stand upside down, so that one sprite serves as the top and as the bottom of a group.
class FlipImageY : public Image {
public:
    static void Describe(auto& fields) {
        fields.template Class<FlipImageY, Image>();
        fields("flipY", &FlipImageY::_flipY);
    }

    void SetFlipY(bool flip);

protected:
    void BuildGeometry(Mesh& mesh) override;

private:
    bool _flipY = true;
};

enum class SplitableSpriteType { Single = 0, Top = 1, Middle = 2, Bottom = 3 };

// The background of a row that can join its neighbours in a group with round corners and lines between the rows.
class PirkSplitable : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<PirkSplitable, Component>();
        fields("image", &PirkSplitable::_image);
        fields("shortLine", &PirkSplitable::_shortLine);
        fields("single", &PirkSplitable::_single);
        fields("top", &PirkSplitable::_top);
        fields("middle", &PirkSplitable::_middle);
    }

    // Appends a copy of the row to the parent, and joins it to the parent's last child if that is a row too.
    static Node* AppendRow(const Node& row, Node* parent);

    void Split();  // another row follows this one
    void SetSplited(bool followsRow);
    SplitableSpriteType SpriteType() const { return _type; }
    void SetSprite(SplitableSpriteType type);
    void SetImageType(bool isSimple);
    void Copy(const PirkSplitable& other) { SetSprite(other._type); }

private:
    Ref<FlipImageY> _image;
    Ref<Node> _shortLine;  // along the lower edge
    std::shared_ptr<Sprite> _single, _top, _middle;
    bool _isSplited = false;
    SplitableSpriteType _type = SplitableSpriteType::Single;
};

void DestroyRows(Node& parent);

}  // namespace vellicor::devtools
