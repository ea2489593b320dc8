/*
 * Keeps the language codes in one macro list that is expanded wherever they are needed: here into
 * the enumerators, and in the source file into their names. A code added to the list therefore
 * gets its number and its name together, with no second table to update.
 */
#pragma once
#include "prelude.h"

// Languages by their usual codes. Names go into preferences and paths, numbers into settings: the order is fixed.
// clang-format off
#define LANGUAGE_CODES(X) \
    X(N) X(AA) X(AB) X(AF) X(AM) X(AR) X(AR_SA) X(AR_EG) X(AR_DZ) X(AR_YE) X(AR_JO) X(AR_KW) X(AR_BH) X(AR_IQ)        \
    X(AR_MA) X(AR_LY) X(AR_OM) X(AR_SY) X(AR_LB) X(AR_AE) X(AR_QA) X(AS) X(AY) X(AZ) X(BA) X(BE) X(BG) X(BH) X(BI)    \
    X(BN) X(BO) X(BR) X(CA) X(CO) X(CS) X(CY) X(DA) X(DE) X(DE_AT) X(DE_LI) X(DE_CH) X(DE_LU) X(DZ) X(EL) X(EN)       \
    X(EN_US) X(EN_AU) X(EN_NZ) X(EN_ZA) X(EN_CB) X(EN_TT) X(EN_GB) X(EN_CA) X(EN_IE) X(EN_JM) X(EN_BZ) X(EO) X(ES)    \
    X(ES_MX) X(ES_CR) X(ES_DO) X(ES_CO) X(ES_AR) X(ES_CL) X(ES_PY) X(ES_SV) X(ES_NI) X(ES_GT) X(ES_PA) X(ES_VE)       \
    X(ES_PE) X(ES_EC) X(ES_UY) X(ES_BO) X(ES_HN) X(ES_PR) X(ET) X(EU) X(FA) X(FI) X(FJ) X(FO) X(FR) X(FR_BE)          \
    X(FR_CH) X(FR_CA) X(FR_LU) X(FY) X(GA) X(GD) X(GL) X(GN) X(GU) X(HA) X(HI) X(HE) X(HR) X(HU) X(HY) X(IA) X(ID)    \
    X(IE) X(IK) X(IN) X(IS) X(IT) X(IT_CH) X(IU) X(IW) X(JA) X(JI) X(JW) X(KA) X(KK) X(KL) X(KM) X(KN) X(KO) X(KS)    \
    X(KU) X(KY) X(LA) X(LN) X(LO) X(LT) X(LV) X(MG) X(MI) X(MK) X(ML) X(MN) X(MO) X(MR) X(MS) X(MT) X(MY) X(NA)       \
    X(NE) X(NL) X(NL_BE) X(NO) X(OC) X(OM) X(OR) X(PA) X(PL) X(PS) X(PT) X(PT_BR) X(QU) X(RM) X(RN) X(RO) X(RO_MO)    \
    X(RU) X(RU_MO) X(RW) X(SA) X(SD) X(SG) X(SH) X(SI) X(SK) X(SL) X(SM) X(SN) X(SO) X(SQ) X(SR) X(SS) X(ST) X(SU)    \
    X(SV) X(SV_FI) X(SW) X(TA) X(TE) X(TG) X(TH) X(TI) X(TK) X(TL) X(TN) X(TO) X(TR) X(TS) X(TT) X(TW) X(UG) X(UK)    \
    X(UR) X(UZ) X(VI) X(VO) X(WO) X(XH) X(YI) X(YO) X(ZA) X(ZH) X(ZH_TW) X(ZH_HK) X(ZH_CN) X(ZH_SG) X(ZU)
// clang-format on

#define LANGUAGE_CODE(name) name,
// Numbers come from the position in the list: N is 0, AA is 1, AB is 2. A code inserted in the
// middle would raise each later number by one and change what stored settings mean, so a new one
// belongs at the end.
enum class LanguageCode { LANGUAGE_CODES(LANGUAGE_CODE) };
#undef LANGUAGE_CODE

void Describe(EnumNames<LanguageCode>& names);
// Expects a code from the list, since the name found is dereferenced without a check.
const std::string& NameOf(LanguageCode code);
