#pragma once

#include "engine/Component.h"
#include "engine/drawing/SpriteRenderer.h"

namespace vellicor::game {

// Which piece of a level something is. The id is the piece's key everywhere, also in saved progress.
class IPieceInfo {
public:
    virtual ~IPieceInfo() = default;
    virtual std::string Id() const = 0;
    virtual int Number() const = 0;
    virtual const std::string& IdByTime() const = 0;
};

// On every piece, and on every animation that belongs to one.
class PieceInfo : public Component, public IPieceInfo {
public:
    static void Describe(auto& fields) {
        fields.template Class<PieceInfo, Component>();
        fields("number", &PieceInfo::_number);
        fields("idByTime", &PieceInfo::_idByTime);
        fields("shape", &PieceInfo::_shape);
    }

    std::string Id() const override { return std::to_string(_number) + _idByTime; }
    int Number() const override { return _number; }
    const std::string& IdByTime() const override { return _idByTime; }
    const std::string& Shape() const { return _shape; }  // for PieceLook::ReadShape; empty in old content
    void SetId(int number, std::string idByTime) {
        _number = number;
        _idByTime = std::move(idByTime);
    }

private:
    int _number = 0;
    std::string _idByTime;
    std::string _shape;
};

// Ties a piece to its line. Content may carry it; the game reads nothing of it.
class PieceLine : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<PieceLine, Component>();
        fields("lineSpriteRenderer", &PieceLine::LineSpriteRenderer);
        fields("line", &PieceLine::Line);
    }

    Ref<SpriteRenderer> LineSpriteRenderer;
    Ref<Node> Line;
};

// An object that owns sprites.
class IKeepSprites {
public:
    virtual ~IKeepSprites() = default;
    virtual const std::vector<std::shared_ptr<Sprite>>& KeepSprites() const = 0;
    virtual Node* Place() const = 0;
};

// A piece that comes in several looks. Content may carry it; the game reads nothing of it.
class CustomizablePieceInfo : public Component, public IKeepSprites {
public:
    static void Describe(auto& fields) {
        fields.template Class<CustomizablePieceInfo, Component>();
        fields("sprites", &CustomizablePieceInfo::Sprites);
        fields("alsoChangeSprite", &CustomizablePieceInfo::AlsoChangeSprite);
    }

    const std::vector<std::shared_ptr<Sprite>>& KeepSprites() const override { return Sprites; }
    Node* Place() const override { return GetNode(); }

    std::vector<std::shared_ptr<Sprite>> Sprites;
    std::vector<Ref<SpriteRenderer>> AlsoChangeSprite;
};

}  // namespace vellicor::game
