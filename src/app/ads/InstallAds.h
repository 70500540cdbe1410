/*
 * The Install functions bind the advertising objects and the Start functions connect them, so call
 * those Install functions first whose objects a Start function fetches from the context.
 */
#pragma once

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::app {

void InstallAdsClasses();

void InstallAds(core::ContextBase& context);
void InstallPlayMetrics(core::ContextBase& context);
void InstallRewardedVideos(core::ContextBase& context);
void InstallPreInterAnimation(core::ContextBase& context);
void InstallHintFreeStatus(core::ContextBase& context);

void StartPlayMetrics(core::ContextBase& context);
void StartRewardedVideos(core::ContextBase& context);
void StartCrossPromo(core::ContextBase& context);
void StartPreInterAnimation(core::ContextBase& context);

}  // namespace vellicor::app
