#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>

namespace vellicor::ui::cards {
struct JexoWalletData;
}

namespace vellicor::tests {

// Keeps the books of what the player is promised on the screen and of what the player has. It finds a reward that is
// paid twice or not at all, and what a restart, a night or another device loses or doubles.
class Ledger {
public:
    enum class Since { Pause, Picture, Event };  // what the player has done since the last balance

    // Notes the earnings in sight. What is looked at several times counts once.
    void NotePromises();
    // Throws unless the player has what was there before and what was promised since then.
    void Balance(Since since);

private:
    enum class Kind {
        Money,     // grows by nothing but promises
        Currency,  // of an event: that also gives some to begin with, and the player spends it there
        Keys,      // the same, but no card announces them
        Reward,    // is claimed before it is shown, and is never lost
    };
    struct Account {
        Kind Is = Kind::Money;
        int64_t Amount = 0, Promised = 0;

        bool Allows(int64_t amount, Since since) const;
    };
    using Accounts = std::map<std::string, Account>;

    static Accounts OfDevice();
    static Accounts OfPlayer();  // on all devices
    static std::string Compare(const Accounts& before, const Accounts& now, Since since);

    std::map<std::string, Accounts> _devices;
    Accounts _player;
    std::map<std::shared_ptr<ui::cards::JexoWalletData>, int> _earnings;
};

}  // namespace vellicor::tests
