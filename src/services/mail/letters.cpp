/*
 * Holds the latest digits sent to each address, in a list that all three functions reach under one
 * lock.
 */
#include "services/mail/letters.h"

#include <algorithm>
#include <mutex>
#include <vector>

namespace {

struct Letter {
    std::string address, digits;
};
std::mutex mailbox;
std::vector<Letter> letters; // one an address, the newest last

} // namespace

void Letters::Send(std::string address, std::string digits) {
    const std::lock_guard lock(mailbox);
    // The older letter goes first, so an address has one letter and its new one stands last, where
    // LastDigits looks.
    std::erase_if(letters, [&](const Letter& letter) { return letter.address == address; });
    letters.push_back({std::move(address), std::move(digits)});
}

std::optional<std::string> Letters::DigitsFor(std::string_view address) {
    const std::lock_guard lock(mailbox);
    const auto found = std::ranges::find(letters, address, &Letter::address);
    // The digits are copied while the lock is held; a reference could dangle after the next Send.
    return found == letters.end() ? std::nullopt : std::optional(found->digits);
}

std::string Letters::LastDigits() {
    const std::lock_guard lock(mailbox);
    return letters.empty() ? "" : letters.back().digits;
}
