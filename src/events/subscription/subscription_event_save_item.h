/*
 * Holds the saved form of a subscription: its two dates and a list of records for its parts. The
 * list is polymorphic, so the base record registers its derived kinds, and each of these carries a
 * number and fields of its own. GetData finds a part's record by id and exact type together.
 */
#pragma once
#include "events/special_events_block.h"

struct SubscriptionEventSaveItem : BaseUniversalSaveItem {
    struct SubscriptionSavePart {
        // Makes the struct polymorphic. Without a virtual function, typeid in GetData would see
        // only the base type and no derived record would match.
        virtual ~SubscriptionSavePart() = default;
        std::string id; // of the part that it belongs to

        static void Describe(ClassInfo<SubscriptionSavePart>& c) {
            c.Form(engine::SaveForm::Tagged);
            c.SubClass<BoostFreeMovesSavePart>();
            c.SubClass<ImproveLifesSavePart>();
            c.Field("id", &SubscriptionSavePart::id).Key("id");
        }
    };
    struct BoostFreeMovesSavePart;
    struct ImproveLifesSavePart;

    // The part's record, or none.
    template <class T> Shared<T> GetData(std::string_view id) const {
        // The first match wins and null entries are passed over. The type must be exactly T: a
        // record with the right id but another type, even one derived from T, isn't returned.
        for (const Shared<SubscriptionSavePart>& part : partSavelist)
            if (part && part->id == id && typeid(*part) == typeid(T)) return part.As<T>();
        return {};
    }

    int64_t startDate = 0, finishDate = 0;
    std::vector<Shared<SubscriptionSavePart>> partSavelist;

    static void Describe(ClassInfo<SubscriptionEventSaveItem>& c) {
        c.Base<BaseUniversalSaveItem>();
        c.Form(engine::SaveForm::Tagged);
        c.Id(4);
        c.Field("StartDate", &SubscriptionEventSaveItem::startDate).Key("startDate");
        c.Field("FinishDate", &SubscriptionEventSaveItem::finishDate).Key("finishDate");
        c.Field("partSavelist", &SubscriptionEventSaveItem::partSavelist).Key("partSavelist");
    }
};

struct SubscriptionEventSaveItem::BoostFreeMovesSavePart : SubscriptionSavePart {
    int64_t lastUseTime = 0;

    static void Describe(ClassInfo<BoostFreeMovesSavePart>& c) {
        c.Base<SubscriptionSavePart>();
        c.Form(engine::SaveForm::Tagged);
        c.Id(2);
        c.Field("lastUseTime", &BoostFreeMovesSavePart::lastUseTime).Key("lastUseTime");
    }
};

struct SubscriptionEventSaveItem::ImproveLifesSavePart : SubscriptionSavePart {
    bool refillHearts = false;

    static void Describe(ClassInfo<ImproveLifesSavePart>& c) {
        c.Base<SubscriptionSavePart>();
        c.Form(engine::SaveForm::Tagged);
        c.Id(3);
        c.Field("refillHearts", &ImproveLifesSavePart::refillHearts).Key("refillHearts");
    }
};
