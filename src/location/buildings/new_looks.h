#pragma once
#include "engine/assets/asset.h"
#include "prelude.h"

struct BuildingSkinOption;

// What there is to save for once the story is told: looks that aren't on sale before. Every few weeks the next of this
// list comes, and a neighbour tells of it. Those for winter come in winter, before the others.
class NewLooks : public engine::Asset {
public:
    static void Describe(ClassInfo<NewLooks>& c);

    static bool IsOne(const BuildingSkinOption& skin);
    static void PutOnSale();  // those that have come, as the garden is read anew
    static void AskForNext(); // at a return to the garden: it calls the player over, if its day has come
    static void Hurry();      // for journeys: its day is today

private:
    struct Entry {
        static void Describe(ClassInfo<Entry>& c);
        std::string house, skin;
        bool isForWinter = false;
    };
    static Ref<NewLooks> All();
    const Entry* Next() const; // or none
    void Come(const Entry& look) const;

    int firstDays = 2, daysBetween = 28; // after the story's end, and from one to the next
    std::vector<Entry> looks;
};
