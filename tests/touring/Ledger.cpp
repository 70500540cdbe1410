/*
 * Compares what the game holds with what it held at the last balance plus what was promised on the
 * screen since. NotePromises gathers the promises, and Balance adds them to the accounts of the
 * running device, reads the present amounts and lets Account::Allows judge each difference.
 * Wallets are kept per installation, while hints, pictures and awards are kept once for all
 * devices. Promises go to the device that runs when Balance is called, so balance before changing
 * to another.
 */
#include "tests/touring/Ledger.h"

#include <fmt/format.h>

#include <set>
#include <stdexcept>

#include "app/features/Feature.h"
#include "core/di/ProjectContext.h"
#include "economy/IapEconomyController.h"
#include "economy/IapEconomyWrapper.h"
#include "engine/Scenes.h"
#include "host/DesktopHost.h"
#include "liveops/adapters/events/EventTypes.h"
#include "liveops/awards/AwardsManager.h"
#include "liveops/awards/records/AwardsDataManager.h"
#include "liveops/events/core/EventsController.h"
#include "liveops/events/core/SubControllerEventsProcessor.h"
#include "liveops/events/kit/KitController.h"
#include "savedata/player/PlayerData.h"
#include "ui/cards/collect/JexoRewardBadgeBehaviour.h"

namespace vellicor::tests {

namespace {

// Counts the awards that are no longer locked, and throws when two of them share an id, since a
// set alone would hide the double.
int64_t CountAwards() {
    std::set<uint32_t> ids;
    for (const auto& award : ProjectContext::GetInstance<awards::AwardsManager>()->DataManager().Data().AllAwards()) {
        if (award->State == awards::AwardState::Locked) continue;
        if (!ids.insert(award->AwardId).second) {
            throw std::runtime_error(fmt::format("the award {} stands on the shelf twice", award->AwardId));
        }
    }
    return static_cast<int64_t>(ids.size());
}

}  // namespace

// The names are those that the earnings' wallets have.
Ledger::Accounts Ledger::OfDevice() {
    using enum app::PurchaseItemCurrencyId;
    const auto economy = ProjectContext::GetInstance<economy::IapEconomyWrapper>()->Controller();
    const JexoId coins(static_cast<uint32_t>(app::Feature::IapEconomy));
    Accounts accounts;
    if (economy) {  // null in a game without a shop
        accounts = {{coins.ToStringDotted(), {Kind::Money, economy->GetCurrency(Coin)}},
                    {"skipits", {Kind::Money, economy->GetCurrency(Skipit)}},
                    {"focus passes", {Kind::Money, economy->GetCurrency(FocusPass)}}};
    }
    const adapters::EventTypes types;
    for (const auto& type : events::EventsController::Instance()->EventsProcessor().EnabledSubs()) {
        // An event type without widget setups gets the looser rule of Keys, because no card
        // announces what it gives.
        const Kind kind = types.Of(type->EventTypeId()).WidgetSetups.empty() ? Kind::Keys : Kind::Currency;
        for (const auto& event : dynamic_cast<events::KitController&>(*type).KitEvents()) {
            accounts[event->GetJexoId().ToStringDotted()] = {kind, event->Wallet().Balance()};
        }
    }
    return accounts;
}

Ledger::Accounts Ledger::OfPlayer() {
    const auto player = ProjectContext::GetInstance<savedata::PlayerData>();
    return {{"hints", {Kind::Reward, player->GetBoosterCount(savedata::BoosterType::Hint)}},
            {"pictures", {Kind::Reward, player->CompletedLevelsCount()}},
            {"awards", {Kind::Reward, CountAwards()}}};
}

void Ledger::NotePromises() {
    for (const auto* badge : App().GetScenes().FindAll<ui::cards::JexoRewardBadgeBehaviour>()) {
        // The amount is set, not added, so a badge seen in many frames counts once. Holding the
        // shared pointer keeps the data alive, so no later wallet can get the same address and be
        // taken for this one.
        if (badge->IsActive() && badge->Data) _earnings[badge->Data] = badge->Data->Amount;
    }
}

bool Ledger::Account::Allows(int64_t amount, Since since) const {
    // What is there beyond the expected: 100 before, 20 promised and 125 now leave a surplus of 5,
    // which Money refuses and Reward accepts.
    const int64_t surplus = amount - Amount - Promised;
    if (surplus == 0) return true;
    if (Is == Kind::Money) return false;
    if (Is == Kind::Reward) return surplus > 0;
    // Only Currency and Keys get here. Less than expected means spent, which takes an event to do:
    // 50 that become 30 pass after Event, but not after Pause or Picture.
    if (surplus < 0) return since == Since::Event;
    // More than expected passes as a first gift to an empty wallet. Keys may also grow while
    // playing, but not over a mere pause.
    return Amount == 0 || (Is == Kind::Keys && since != Since::Pause);
}

std::string Ledger::Compare(const Accounts& before, const Accounts& now, Since since) {
    std::string faults;
    // Only earlier accounts are checked, so a wallet that has newly appeared without a promise
    // passes and is judged from the next balance on.
    for (const auto& [name, account] : before) {
        const auto left = now.find(name);
        if (left == now.end() || account.Allows(left->second.Amount, since)) continue;  // an event ends with its wallet
        faults += fmt::format("; {}: {} and the promised {} make {}", name, account.Amount, account.Promised,
                              left->second.Amount);
    }
    return faults;
}

void Ledger::Balance(Since since) {
    Accounts& device = _devices[host::DesktopHost::Running().GetDevice().State().InstallationId];
    // Emptying the earnings here makes each promise count for one balance only. A wallet that is
    // not in the books yet begins as Money with 0, so it has to hold exactly what was promised.
    for (const auto& [wallet, amount] : std::exchange(_earnings, {})) {
        device[wallet->JexoId.ToStringDotted()].Promised += amount;
    }
    const Accounts ofDevice = OfDevice(), ofPlayer = OfPlayer();
    const std::string faults = Compare(device, ofDevice, since) + Compare(_player, ofPlayer, since);
    // The books are replaced before the throw, so one fault is not reported again at the next
    // balance. The fresh accounts also bring Promised back to 0.
    device = ofDevice;
    _player = ofPlayer;
    if (!faults.empty()) throw std::runtime_error("the books don't balance" + faults);
}

}  // namespace vellicor::tests
