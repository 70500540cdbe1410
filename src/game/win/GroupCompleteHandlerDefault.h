#pragma once

#include "game/win/GroupWinCallbackResolver.h"

namespace vellicor::game {

// Between two stages there is room for an interstitial; then the next stage opens. The last stage goes straight on to
// the reward, and the tutorial is never interrupted.
class GroupCompleteHandlerDefault : public Object, public IGroupCompleteHandler {
public:
    void HandleGroupComplete(const GroupCompleteData& data, Action onComplete) override;
    void Cancel() override;

protected:
    virtual void Init(const GroupCompleteData& data) { _data = data; }
    virtual void PlayFlow(Action onComplete);
    virtual void Unload();

    GroupCompleteData _data;  // only while a stage changes

private:
    void PlayInterstitial(Action onClose);
    void CompleteGroup(bool waitForLastElementHighlight, Action onComplete);
    void LockBack(bool isLocked);
    static void FreeInput();
    Action Awaited(Action next);

    unsigned _step = 0;
};

}  // namespace vellicor::game
