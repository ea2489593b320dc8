chapter training

# ---- The key fits. Wish: Finch wants to see more than envelopes. Turn: what he was looking for hung above his head.
day training_1

quest training_1_gate number=1 price=1 opens=training_1_hello

quest training_1_hello number=2 price=1 opens=training_1_lamp

quest training_1_lamp number=3 price=1 opens=training_1_post present=50*Coins

quest training_1_post number=4 price=1 opens=training_1_path

quest training_1_path number=5 price=1 opens=training_2_door

# ---- A shelf full of names. Wish: two hundred and twelve things want to go home. Turn: whoever labelled them wrote the letter.
day training_2 stars=1

quest training_2_door number=6 price=1 opens=training_2_signpost

quest training_2_signpost number=7 price=1 opens=training_2_kite

quest training_2_kite number=8 price=2 opens=training_2_nettles present=75*Coins

quest training_2_nettles number=9 price=1 opens=training_2_fountain

quest training_2_fountain number=10 price=2 opens=spring_1_bed
