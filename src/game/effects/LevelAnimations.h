#pragma once

#include <functional>
#include <vector>

#include "engine/drawing/SpriteRenderer.h"

namespace vellicor::game {

class BackAnimationFX;
class GameMaterials;
class IOriginalPieceInfoProvider;
class LineAnimationFX;
class PieceGroup;

// How opaque the lines of a stage are; stages count from 1.
class ILineTransparency {
public:
    virtual ~ILineTransparency() = default;
    virtual float GetTransparencyForStage(int stage) = 0;
    static float Of(int stage);  // 1 unless the service is bound
};

// What the lines of a group are drawn with.
struct GroupLines {
    void ShowInstantly() const;
    void FadeOut(float seconds) const;

    PieceGroup* Group = nullptr;  // only compared
    int Stage = 0;
    std::vector<Ref<SpriteRenderer>> Renderers;
    std::shared_ptr<GameMaterials> Materials;
    Ref<Node> LineNode;
};

// Draws a group's lines when the group opens, and takes them away when it is done.
class ILineCompleteAnimation {
public:
    virtual ~ILineCompleteAnimation() = default;
    virtual void Init(const GroupLines& lines) = 0;
    virtual void UnInitialize() = 0;
    virtual void Show(PieceGroup* group, const Action& updateGroupProgress) = 0;
    virtual void Hide(PieceGroup* group) = 0;
};

class LineCompleteAnimationDefault : public Object, public ILineCompleteAnimation {
public:
    void Init(const GroupLines& lines) override { _lines = lines; }
    void UnInitialize() override { _lines = {}; }
    void Show(PieceGroup* group, const Action& updateGroupProgress) override;
    void Hide(PieceGroup* group) override;

private:
    GroupLines _lines;
};

// Makes a line animation for each showing and hiding; a variant may put in its own.
class LineCompleteAnimationProvider : public Object {
public:
    using Factory = std::function<std::shared_ptr<ILineCompleteAnimation>()>;

    void SetFactory(Factory factory) { _factory = std::move(factory); }
    void ResetFactory() { _factory = nullptr; }
    std::shared_ptr<ILineCompleteAnimation> Create() const;

private:
    Factory _factory;
};

// How a level that is opened shows what is there already.
class ILevelStartFieldAnimation {
public:
    virtual ~ILevelStartFieldAnimation() = default;
    virtual void ShowBackground(BackAnimationFX& background) = 0;
    virtual void ShowPlacedPiece(IOriginalPieceInfoProvider& piece) = 0;
    virtual void ShowCompletedGroup(PieceGroup& group) = 0;
    virtual void ShowLinesOnLevelStart(LineAnimationFX& line, PieceGroup& group) = 0;
};

// The one in use: the standard one, unless a variant has put in its own.
class LevelStartFieldAnimationProvider : public Object {
public:
    explicit LevelStartFieldAnimationProvider(std::shared_ptr<ILevelStartFieldAnimation> standard)
        : _default(std::move(standard)) {}

    ILevelStartFieldAnimation& Current() const { return _animation ? *_animation : *_default; }
    void SetAnimation(std::shared_ptr<ILevelStartFieldAnimation> animation) { _animation = std::move(animation); }
    void ResetAnimation() { _animation = nullptr; }

private:
    std::shared_ptr<ILevelStartFieldAnimation> _default, _animation;
};

}  // namespace vellicor::game
