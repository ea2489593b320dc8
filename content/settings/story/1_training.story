chapter training

# ---- The key fits. Wish: Finch wants to see more than envelopes. Turn: what he was looking for hung above his head.
day training_1 pieces=4

# It plays by itself, for a new player, and leads into the first room.
quest prologue automatic number=1000 opens=training_1_gate
    scene lane zoom=1.4 Orvina=-1.2,0.45 Marmalade=3.9,0.3
    comic opening
    Orvina shows letter
    Orvina (smile, key): No sender, one wet corner, and a key. I've held on to it for nine days.
    sound cat_meow
    Marmalade goes -0.3,0.3
    sound key_fly
    throw key Orvina 0,2.4
    Orvina startles
    Orvina (surprise): Hello, cat. Goodbye, key.
    Marmalade leaves
    friend Marmalade
    room

quest training_1_gate number=1 price=1 opens=training_1_hello
    scene lane zoom=1.4 Orvina=-1.7
    Orvina shows key
    throw key Orvina 0,2.2
    & Orvina looks
    change
    wait 0.5
    camera plaza 1
    wait 0.6
    camera daisy+0,-0.4 2.05
    effect sparkle daisy
    wait 0.8
    Orvina (worry, hat): It's lovely in places. In one place.
    camera gate 1.2

quest training_1_hello number=2 price=1 opens=training_1_lamp
    scene lane+2.2,0 zoom=1.4 Orvina=-1.4 Finch=8.3,-0.3
    Finch goes 1.8,0.2
    Finch faces left
    Finch bows
    Finch (smile): Good morning, madam. The knee? No better, thank you.
    Orvina points
    Orvina (surprise, point): That's the rain barrel.
    Finch (worry): I did think she was a good listener.
    choose gate
    change
    Finch (joy): Magnificent! What colour is it?
    Orvina laughs
    friend Finch

quest training_1_lamp number=3 price=1 opens=training_1_post present=1*BoosterFlashlight
    scene lane zoom=1.4 Orvina=-1.7 Finch=1.7 Marmalade=-0.5,-0.1
    Orvina points
    change close=0,2.6
    show glasses 0,3
    Finch (surprise): But I looked everywhere! As far as I could see.
    throw glasses 0,3 Finch
    camera hills 1
    Finch (joy): Good heavens. We have hills.
    camera lane 1.4
    Orvina (talk, point): There's a paw print on them.
    Marmalade faces left
    Marmalade shows cloud

quest training_1_post number=4 price=1 opens=training_1_path
    scene postbox Orvina=-1.5
    Finch comes 1.6,0.2
    change close=0.2,0.6
    Finch sighs
    Finch (worry): This is only from my hall. The bath is still full.
    Orvina shows parcel
    [In the smallest parcel lies a brass doorknob, with a note.]
    Orvina (talk): 'This was in a pike. You'll know whose it is.'
    Orvina shows letter
    Orvina (smile): 'To the next keeper, wherever she may be.' Who delivers a thing like that?
    & Orvina shrugs
    Finch faces right
    Finch (worry, letter): Somebody with no respect for the rules.

quest training_1_path number=5 price=1 opens=training_2_door
    scene plaza zoom=1 Orvina=-1.3 Finch=1.3
    Orvina shows broom
    sound BroomUse
    change
    wait 0.8
    evening
    wait 1.5
    scene door evening Orvina=-1.4 Finch=1.4
    Marmalade comes 0,0.5
    sound cat_meow
    Finch (smile): Nobody's cat. It was here when I started.
    Orvina (smile): And when was that?
    Finch (talk): Forty-three years ago.
    Orvina startles
    Orvina faces Marmalade
    Finch faces Marmalade
    [Both look at the cat. The cat looks back.]
    friend Marmalade # again, for gardens that were begun when it wasn't met at the gate

# ---- A shelf full of names. Wish: two hundred and twelve things want to go home. Turn: whoever labelled them wrote the letter.
day training_2 stars=3 pieces=5

quest training_2_door number=6 price=0 opens=training_2_signpost
    scene door Orvina=0.1 Finch=1.4
    sound door_open
    change
    Orvina shows umbrella
    Orvina (surprise): They all have names on. 'Umbrella, A. Finch.'
    Orvina shows umbrella
    Orvina (talk): 'Umbrella, A. Finch. Again.'
    Orvina shows umbrella
    Orvina laughs
    Orvina (laugh): 'Umbrella, A. Finch. I give up.'
    & Finch shrugs
    wait 0.7
    Finch (worry): It was a very wet spring.

quest training_2_signpost number=7 price=2 opens=training_2_kite
    scene signpost Orvina=-1.1 Finch=1.1,0.15
    Finch points
    Finch (talk): To the village? Left, where the dog lies.
    Orvina (talk, hips): And when he isn't lying there?
    Finch (smile): Then it's Sunday.
    Orvina laughs
    Orvina shows brush
    change
    Finch shows hedgehog
    Finch (joy): And do draw a hedgehog on each parcel again.
    Orvina (surprise, hat): How do you know about my hedgehogs?
    Finch startles
    Finch flees
    [For a man with a bad knee, Finch is already remarkably far away.]

quest training_2_kite number=8 price=2 opens=training_2_nettles present=2*BoosterFlashlight
    scene plaza Teodor=1.2
    & Teodor looks
    Orvina comes -1.1
    Orvina shows kite
    Orvina (smile): Mr Bell? Is this your kite?
    Teodor (talk, watch): Good morning.
    Orvina (smile): Would you like to fly it?
    Teodor (surprise): That's my kite!
    throw kite Orvina Teodor
    sound whoosh
    Teodor runs 3.4,0.9
    & camera door+1.5,2.8 1
    change
    Teodor (joy): Yes. Yes, please.
    camera plaza 1.3
    Teodor goes 1.2
    Teodor shows hammer
    [He tripped over one paving stone. By evening he has levelled them all.]
    friend Teodor

quest training_2_nettles number=9 price=1 opens=training_2_fountain
    scene plaza Orvina=-1.4 Finch=1.4
    Orvina shows letter
    Orvina (smile): No weeding. It says: 'Leave the w…'
    throw label -4,2 Orvina
    & Orvina startles
    [The wind lays a label on the letter. The same ink, the same proud loops.]
    Orvina (surprise, point): That's the same handwriting!
    Finch sighs
    Finch (sad): The keeper's. She left one night, forty years ago. No forwarding address.
    Orvina (surprise, hat): But her letter came last week!
    Finch (worry): Some letters take their time.
    Orvina shows gloves
    Orvina (smile): If she minds, she can come and tell me.
    change

quest training_2_fountain number=10 price=2 opens=spring_1_bed
    scene plaza Orvina=-1.4 Teodor=1.4 Finch=-2.2,0.3
    Orvina (talk): Mr Bell, which way up does this go?
    Teodor (smile): Good evening.
    wait 0.8
    & Orvina shrugs
    [She waits. She shrugs and puts it on, wide side down.]
    choose fountain
    change
    sound water_splash
    & Finch cheers
    Orvina cheers
    evening
    Orvina (joy, hips): There! And I'm only staying until Thursday.
    & Teodor cheers
    Finch (surprise): Today is Thursday.
    Orvina (laugh, hips): Then I've got a whole week.
