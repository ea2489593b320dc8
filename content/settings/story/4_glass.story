chapter glass

# ---- Condolences. Wish: Ysolde wants to comfort plants that were left alone for forty years. Turn: they are in better shape than anybody in the valley.
day glass_1 stars=1

quest glass_1_path number=47 price=1 opens=glass_1_door

quest glass_1_door number=48 price=1 opens=glass_1_shards

quest glass_1_shards number=49 price=2 opens=glass_1_pond present=1*BoosterMagnet

quest glass_1_pond number=50 price=2 opens=glass_1_rose

quest glass_1_rose number=51 price=1 opens=glass_1_panes

quest glass_1_panes number=52 price=2 opens=glass_2_corks

# ---- The valley from below. Wish: Juniper wants her map of underneath. Turn: every line on it ends beneath Orvina's bed.
day glass_2 stars=1

quest glass_2_corks number=53 price=1 opens=glass_2_vines

quest glass_2_vines number=54 price=1 opens=glass_2_boat

quest glass_2_boat number=55 price=2 opens=glass_2_map present=200*Coins

quest glass_2_map number=56 price=1 opens=glass_2_piers

quest glass_2_piers number=57 price=2 opens=glass_2_bridge

quest glass_2_bridge number=58 price=2 opens=glass_3_cocoa

# ---- Cocoa for a thief. Wish: Juniper wants to see the thief. Turn: the thief would rather be arrested than thanked.
day glass_3 stars=1

quest glass_3_cocoa number=59 price=1 opens=glass_3_flower

quest glass_3_flower number=60 price=1 opens=glass_3_lights

quest glass_3_lights number=61 price=2 opens=glass_3_guest present=30*Energy

quest glass_3_guest number=62 price=2 opens=glass_3_hook

quest glass_3_hook number=63 price=1 opens=glass_3_glass

quest glass_3_glass number=64 price=2 opens=bells_1_clocks
