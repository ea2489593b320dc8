chapter bakery

# ---- Twenty years of 'Nearly'. Wish: Maud wants to hear something other than "Nearly". Turn: the eagle that stole the recipe purrs.
day bakery_1 stars=1

quest bakery_1_oven number=29 price=1 opens=bakery_1_sunday

quest bakery_1_sunday number=30 price=1 opens=bakery_1_ask

quest bakery_1_ask number=31 price=1 opens=bakery_1_arch present=1*BoosterRadar

quest bakery_1_arch number=32 price=2 opens=bakery_1_chimney

quest bakery_1_chimney number=33 price=2 opens=bakery_1_roof

quest bakery_1_roof number=34 price=2 opens=bakery_2_cat

# ---- One half each. Wish: Maud wants Grandmother's recipe whole. Turn: Grandmother didn't write a word of it.
day bakery_2 stars=1

quest bakery_2_cat number=35 price=1 opens=bakery_2_bed

quest bakery_2_bed number=36 price=2 opens=bakery_2_herbs

quest bakery_2_herbs number=37 price=1 opens=bakery_2_jar present=20*Energy

quest bakery_2_jar number=38 price=2 opens=bakery_2_halves

quest bakery_2_halves number=39 price=1 opens=bakery_2_sign

quest bakery_2_sign number=40 price=2 opens=bakery_3_weed

# ---- One whole chair. Wish: Maud wants the whole valley round one loaf. Turn: the one who could say whether it's right stays away.
day bakery_3 stars=1

quest bakery_3_weed number=41 price=1 opens=bakery_3_cards

quest bakery_3_cards number=42 price=1 opens=bakery_3_ducks

quest bakery_3_ducks number=43 price=2 opens=bakery_3_chairs present=150*Coins

quest bakery_3_chairs number=44 price=2 opens=bakery_3_dog

quest bakery_3_dog number=45 price=1 opens=bakery_3_supper

quest bakery_3_supper number=46 price=2 opens=glass_1_path
