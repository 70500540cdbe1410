#pragma once

#include "liveops/events/kit/ui/EventCardContent.h"
#include "liveops/events/kit/ui/WinScreenWidgets.h"
#include "ui/controls/FillBar.h"

namespace vellicor::postcard {

// The cards and the wallet of keys that the postcard event offers to a win screen that asks for them.
class PostcardFeatureWinScreenWidgets : public events::WinScreenWidgets {
public:
    using WinScreenWidgets::WinScreenWidgets;

private:
    void ReportShow(events::KitEvent& event, const events::WidgetReport& report) override;
    void ReportAction(events::KitEvent& event, const events::AnalyticsWord& action,
                      const events::WidgetReport& report) override;
    bool MayShowCard(events::KitEvent& event) const override;
    bool MayShowWallet(events::KitEvent& event) const override;
    bool HasProgress(events::KitEvent& event) const override { return event.HasProgress(); }
    bool HasWalletProgress(events::KitEvent& event) const override;
    int SetupMode(const events::KitEvent& event) const override;
    ui::cards::JexoWidgetContentDataPair ProgressCard(events::KitEvent& event) override;
    void OnTap(events::KitEvent& event) override;
};

// The progress card: which postcard the player has reached, and a bar of its open cells.
class PostcardWinScreenWidgetContent : public events::EventCardContent {
public:
    static void Describe(auto& fields) {
        fields.template Class<PostcardWinScreenWidgetContent, events::EventCardContent>();
        fields("title", &PostcardWinScreenWidgetContent::_titleText);
        fields("progressText", &PostcardWinScreenWidgetContent::_progressText);
        fields("progress", &PostcardWinScreenWidgetContent::_progress);
    }

private:
    void UpdateState(events::KitEvent& event) override;
    ui::cards::UnlockStyle GetUnlockStyle() const override;

    Ref<Text> _titleText, _progressText;
    Ref<ui::FillBar> _progress;
};

}  // namespace vellicor::postcard
