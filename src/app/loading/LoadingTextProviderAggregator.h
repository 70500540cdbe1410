#pragma once

#include "core/di/EInitializeBase.h"

namespace vellicor::app {

// Knows the story of a level, by its catalogue id.
class ILoadingTextProvider {
public:
    virtual ~ILoadingTextProvider() = default;
    virtual bool TryGetTexts(int levelId, std::string& title, std::string& description) = 0;
};

// The place where the loading of levels finds that knowledge, if a feature has brought it.
class LoadingTextProviderAggregator : public EInitializeBase, public ILoadingTextProvider {
public:
    void SetProvider(std::shared_ptr<ILoadingTextProvider> provider) {
        if (provider) _provider = std::move(provider);
    }
    bool TryGetTexts(int levelId, std::string& title, std::string& description) override {
        title.clear();
        description.clear();
        return _provider && _provider->TryGetTexts(levelId, title, description);
    }

protected:
    void OnInitialize() override { SetInitialized(); }

private:
    std::shared_ptr<ILoadingTextProvider> _provider;
};

}  // namespace vellicor::app
