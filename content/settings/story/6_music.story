chapter music

# ---- What duck pond?. Wish: Rook wants his balloon back. Turn: he tells the truth, and nobody will have it.
day music_1 stars=1

quest music_1_cane number=83 price=1 opens=music_1_steps

quest music_1_steps number=84 price=1 opens=music_1_roof

quest music_1_roof number=85 price=2 opens=music_1_rope present=30*Energy

quest music_1_rope number=86 price=2 opens=music_1_cloth

quest music_1_cloth number=87 price=1 opens=music_1_balloon

quest music_1_balloon number=88 price=2 opens=music_2_rose

# ---- Leave the w…. Wish: Ysolde's rose needs water that moves. Turn: the letter forbids it, and only one person may overrule the letter.
day music_2 stars=1

quest music_2_rose number=89 price=1 opens=music_2_hollow

quest music_2_hollow number=90 price=2 opens=music_2_wheel

quest music_2_wheel number=91 price=1 opens=music_2_letter present=1*BoosterRadar

quest music_2_letter number=92 price=1 opens=music_2_posts

quest music_2_posts number=93 price=2 opens=music_2_gazebo

quest music_2_gazebo number=94 price=2 opens=music_3_rails

# ---- Thursday. Wish: Vesper wants to hear the end of a tune. Turn: everybody gets what they wanted, and the heroine gets a Thursday.
day music_3 stars=1

quest music_3_rails number=95 price=1 opens=music_3_box

quest music_3_box number=96 price=2 opens=music_3_water

quest music_3_water number=97 price=2 opens=music_3_rose present=300*Coins

quest music_3_rose number=98 price=1 opens=music_3_supper

quest music_3_supper number=99 price=1 opens=music_3_thursday

quest music_3_thursday number=100 price=2
