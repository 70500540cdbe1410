#include "variants/animations/InstallAnimations.h"

#include "core/di/ContextBase.h"
#include "variants/animations/FinishFx.h"
#include "variants/animations/PieceMatchAnimationWrapper.h"
#include "variants/animations/TransparencyLinesWrapper.h"

namespace vellicor::variants {

void InstallPieceAnimations(ContextBase& context) {
    context.Bind<PieceMatchAnimationWrapper>(std::make_shared<PieceMatchAnimationWrapper>());
    context.Bind<game::ILineTransparency>(std::make_shared<TransparencyLinesWrapper>());
    context.Bind<game::IFinishFx>(std::make_shared<FinishFx>());
}

void StartPieceAnimations(ContextBase& context) {
    context.GetInstance<PieceMatchAnimationWrapper>()->Initialize();
}

}  // namespace vellicor::variants
