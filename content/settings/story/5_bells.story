chapter bells

# ---- A thirsty clock. Wish: Teodor wants one clock to agree with another. Turn: for forty years he has been repairing the wrong thing.
day bells_1 stars=1

quest bells_1_clocks number=65 price=1 opens=bells_1_door

quest bells_1_door number=66 price=1 opens=bells_1_windows

quest bells_1_windows number=67 price=2 opens=bells_1_rope present=1*BoosterRadar

quest bells_1_rope number=68 price=1 opens=bells_1_wheel

quest bells_1_wheel number=69 price=2 opens=bells_1_drawing

quest bells_1_drawing number=70 price=2 opens=bells_2_ladder

# ---- The keeper's book. Wish: Orvina wants to know why Odile Marsh left. Turn: the answer has one letter and is seven years old.
day bells_2 stars=1

quest bells_2_ladder number=71 price=1 opens=bells_2_book

quest bells_2_book number=72 price=1 opens=bells_2_queue

quest bells_2_queue number=73 price=2 opens=bells_2_numbers present=200*Coins

quest bells_2_numbers number=74 price=2 opens=bells_2_finch

quest bells_2_finch number=75 price=1 opens=bells_2_page

quest bells_2_page number=76 price=2 opens=bells_3_clapper

# ---- Foot, foot. Wish: Finch wants to hear the bell before he retires. Turn: it rings for somebody who has gone.
day bells_3 stars=1

quest bells_3_clapper number=77 price=1 opens=bells_3_notes

quest bells_3_notes number=78 price=1 opens=bells_3_bench

quest bells_3_bench number=79 price=2 opens=bells_3_read present=1*BoosterMagnet

quest bells_3_read number=80 price=1 opens=bells_3_lamps

quest bells_3_lamps number=81 price=2 opens=bells_3_bell

quest bells_3_bell number=82 price=2 opens=music_1_cane
