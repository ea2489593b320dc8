/*
 * Finds a row's manager by type in the GetType table, first match winning; for a missing type it
 * logs an error and returns the Default row's manager, null if that is absent too.
 */
#include "match3/managers/type_manager.h"

void TypeManagerImpl::Describe(ClassInfo<TypeManagerImpl>& c) {
    c.Base<Asset>();
    FIELDS(c, GetType);
}

Ref<IMatch3Manager> TypeManagerImpl::Find(Match3Type type) const {
    const auto row = std::ranges::find(GetType, type, &Row::Type);
    return row == GetType.end() ? nullptr : row->GetSO;
}

Ref<IMatch3Manager> TypeManagerImpl::GetMatch3TypeByType(Match3Type type) const {
    if (const Ref<IMatch3Manager> manager = Find(type)) return manager;
    Log::Error("The current IMatch3Manager can't find right now");
    return Find(Match3Type::Default);
}
