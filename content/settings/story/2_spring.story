chapter spring

# ---- Three frogs deep. Wish: Juniper wants her frog back. Turn: what falls into the well comes out of the fountain.
day spring_1 stars=1

quest spring_1_bed number=11 price=1 opens=spring_1_map

quest spring_1_map number=12 price=1 opens=spring_1_well

quest spring_1_well number=13 price=2 opens=spring_1_roof present=100*Coins

quest spring_1_roof number=14 price=1 opens=spring_1_frog

quest spring_1_frog number=15 price=2 opens=spring_1_beds

quest spring_1_beds number=16 price=2 opens=spring_2_cans

# ---- Two feet and a dot. Wish: catch whoever takes the water at night. Turn: the thief tucks them in.
day spring_2 stars=1

quest spring_2_cans number=17 price=1 opens=spring_2_stall,spring_2_bench

quest spring_2_stall number=18 price=1 opens=spring_2_sticks

quest spring_2_bench number=19 price=2 opens=spring_2_sticks present=1*BoosterMagnet

quest spring_2_sticks number=20 price=1 opens=spring_2_watch

quest spring_2_watch number=21 price=2 opens=spring_2_lavender

quest spring_2_lavender number=22 price=2 opens=spring_3_card

# ---- Tea at four. Wish: Vesper Crane wants to buy Brookhollow. Turn: nobody knows its fountain as well as she does.
day spring_3 stars=1

quest spring_3_card number=23 price=1 opens=spring_3_table

quest spring_3_table number=24 price=2 opens=spring_3_early

quest spring_3_early number=25 price=1 opens=spring_3_tea present=100*Coins

quest spring_3_tea number=26 price=2 opens=spring_3_bench

quest spring_3_bench number=27 price=1 opens=spring_3_fountain

quest spring_3_fountain number=28 price=2 opens=bakery_1_oven
