#pragma once

namespace vellicor::core {
class ContextBase;
}  // namespace vellicor::core

namespace vellicor::adapters {

void InstallAwardsClasses();

void InstallAwards(core::ContextBase& context);
void StartAwards(core::ContextBase& context);  // before any module that claims awards

void InstallAchievements(core::ContextBase& context);
void StartAchievements(core::ContextBase& context);  // after the player's data, the live events and the tournaments

}  // namespace vellicor::adapters
