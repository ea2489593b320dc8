#pragma once
#include "economy/products/product.h"

// Something that the player gets once somebody outside has said yes: a prize from the server, a friend's gift, a
// purchase. Whenever the game ends in between, it is paid exactly once, or refused:
//     const auto prize = MakeShared<FairPrize>();
//     prize->id = tournament.id;
//     prize->products = tournament.prizes;
//     Claims::Open(prize)->onAnswer.Add(this, &FairDialog::OnAnswer);
// Each kind is a class with its Ask, in its subsystem's list of classes. The save knows it by that name, and keeps its
// other fields too.
class Claim : public Watched {
public:
    enum class Answer {
        Yes,
        No,
        Silence // nobody could be reached
    };
    static void Describe(ClassInfo<Claim>& c) { FIELDS(c, id, products, openedAt); }

    // Asks outside. It is asked again some time after a silence, and at each start of the game until there is an
    // answer, but never twice at a time. An answer that comes once more, or too late, does nothing.
    virtual void Ask(Action<Answer> answer) = 0;
    // Grants it. What else has to be in the same save, such as a mark that this was paid, belongs here: once paid, the
    // claim itself is forgotten.
    virtual void Pay();
    // That save is safe on the disk.
    virtual void OnSafe() {}
    // Who is asked remembers what he has agreed to until OnSafe, also without a claim in the save. So it can be made
    // during a scene, in which nothing is saved.
    virtual bool IsRememberedOutside() const { return false; }

    std::string id; // of each kind only one with the same id is open
    std::vector<Products::Product> products;
    int64_t openedAt = 0; // Unix seconds
    // False only while it is asked for the very first time.
    bool askedBefore = true;
    // For whoever shows it. The products are the player's by then.
    Event<Answer> onAnswer;

private:
    friend class Claims;
    bool busy = false; // waits for the disk, for its answer, or until it is asked again
};

// The player's open claims.
class Claims {
public:
    // Saves it, and asks when that is safe on the disk. Gives back the claim that is open: it, or an earlier one of its
    // kind and id.
    static Shared<Claim> Open(Shared<Claim> claim);
    // An open one, or none.
    static Shared<Claim> Find(const std::type_info& kind, std::optional<std::string_view> id);
    template <class T> static Shared<T> Find(std::string_view id) { return Find(typeid(T), id).template As<T>(); }
    template <class T> static Shared<T> First() { return Find(typeid(T), {}).template As<T>(); } // whatever its id
    // For an answer that comes by another way than the one that was asked.
    static void Settle(Claim& claim, Claim::Answer answer);
    // At the start of a session.
    static void AskAll();

private:
    static void Ask(Claim& claim);
    static Action<> AskLater(Claim& claim);
};
