chapter glass

# ---- Condolences. Wish: Ysolde wants to comfort plants that were left alone for forty years. Turn: they are in better shape than anybody in the valley.
day glass_1 stars=2 pieces=3

quest glass_1_path number=47 price=1 opens=glass_1_door
    scene greenhouse+1.2,0 Orvina=1.5 Ysolde=0.4
    Ysolde faces left
    Ysolde shows condolence
    Ysolde (sad): Forty years alone in there, bramble. Without one kind word.
    Orvina shows condolence
    & Ysolde looks
    Orvina (surprise, hat): 'To the Ferns.' Relatives of yours?
    Ysolde faces left
    Ysolde (worry): Tell her: distant ones.
    change

quest glass_1_door number=48 price=1 opens=glass_1_shards
    scene greenhouse Orvina=-1.3,-0.5 Ysolde=1.3,-0.5
    [A whole can of oil for the hinges. They take a run at the door.]
    & Orvina runs -0.7,0.1
    Ysolde runs 0.7,0.1
    change
    & Orvina squats
    Ysolde squats
    show flowers 0,2.2
    Ysolde (surprise): You're all in flower!
    Ysolde shows condolence
    Ysolde (worry): I only came to… congratulate you.
    Orvina stands
    Ysolde stands
    & Orvina looks
    [The door had opened without a sound.]
    Orvina (talk, hips): Somebody has oiled this before. For years.

quest glass_1_shards number=49 price=2 opens=glass_1_pond present=1*BoosterMagnet
    scene greenhouse Finch=0.1,0.2 Juniper=1.1,-0.2 Orvina=2
    Finch (cross): Nobody goes in as long as it crunches.
    Orvina shows broom
    sound BroomUse
    change close=-1.3,0.8
    [Under the hole in the roof, tomatoes grow out of a sandbag marked ROOK.]
    Rook comes 3,0.1
    & Rook gazes
    Orvina (talk): Captain, what came through this roof?
    Rook (talk): Hail.
    Orvina (smile, point): It has your name on it.
    Rook (worry): Yes. It was after me.
    & Orvina laughs

quest glass_1_pond number=50 price=1 opens=glass_1_rose
    scene pond Orvina=-0.4 Finch=1.2,-0.1 Juniper=-1.8,-0.2
    Juniper shows jar
    Juniper (talk, frog): Litre's never had a holiday. He's only ever been lost.
    throw top_hat 0,-1.2 Orvina
    & Finch waves
    throw bonnet 0.5,-1.4 Orvina
    throw lampshade 0.2,-1.3 Orvina
    Finch (joy): Mrs Miller! Doctor! And the mayor!
    & Finch bows
    Orvina shows lampshade
    Orvina (talk, point): That one's a lampshade.
    Finch (worry): Oh. I voted for him.
    & Orvina laughs
    & camera pond+-0.8,-1.6
    change
    wait 0.6
    camera pond+-2.1,-3.45 2.4
    [Litre stands on a very small diving board and thinks it over.]

quest glass_1_rose number=51 price=1 opens=glass_1_panes
    scene greenhouse Orvina=2.1 Ysolde=1.1
    put pots 0.75,0.3 size=0.6
    Ysolde shows pot
    Ysolde (worry, twig): Not that one, darling. It looks down on people.
    Ysolde goes -0.35
    [Eleven pots are out. She stops at the twelfth.]
    Orvina (talk): That one's cracked.
    Ysolde (smile, twig): Nobody believed in that one either. And it holds.
    take pots
    change close=-1,0.8
    Ysolde shows label
    & Ysolde startles
    Orvina (surprise, point): 'Blue'? It's brown!
    Ysolde (talk): Don't listen. She was small once, too.

quest glass_1_panes number=52 price=2 opens=glass_2_corks
    scene west_lawn evening Ysolde=-1,-0.3 Teodor=-0.1 Juniper=0.7,-0.2 Orvina=1.5
    Teodor shows ruler
    change
    Teodor (joy): Thirty skies, and not one of them crooked!
    & Teodor cheers
    camera greenhouse+1.1,-0.3 2
    put watering_can greenhouse+0.62,0.42 size=0.6
    & Juniper points
    [Inside, the soil is wet. By the door stands a can, its handle to the left.]
    Juniper (surprise): That's the thief's!
    camera west_lawn 1.5
    Ysolde squats
    Ysolde shows fern
    Ysolde (surprise): Who loves you like that?
    [The ferns can keep a secret.]

# ---- The valley from below. Wish: Juniper wants her map of underneath. Turn: every line on it ends beneath Orvina's bed.
day glass_2 stars=2 pieces=3

quest glass_2_corks number=53 price=1 opens=glass_2_vines
    scene plaza Orvina=-1.4 Juniper=1.2
    change close=0,0.7
    Juniper shows notes
    Juniper (joy): One: fountain! Two: gutter! Three: Mr Finch's bath!
    & Juniper cheers
    Orvina (talk): And four?
    scene oven Maud=0.9 Orvina=-1.1 Juniper=-1.9,-0.1
    Maud shows soup
    Maud (joy): Firm today, the dumplings! But good!
    & Maud startles
    Maud shows cork
    [She takes something red out of her mouth. It is a cork.]
    Juniper shows notes
    Juniper (talk): Four: Maud.
    & Orvina laughs

quest glass_2_vines number=54 price=1 opens=glass_2_boat
    scene west_lawn Juniper=-1.6,-0.5 Maud=-0.5 Finch=0.3,-0.2 Teodor=1.1 Rook=1.9,-0.2
    Juniper shows ribbon
    Juniper (talk): Just cut it. It's a celebration. It's not a test.
    Maud shows shears
    Finch shows shears
    Rook shows shears
    & Rook startles
    [Right hand, right hand, right hand. The captain's scarf is shorter by a metre.]
    Rook (joy): I never liked that end!
    change close=greenhouse+0,1
    Juniper (worry): All right-handed. And now I've run out of people.
    show shears grey_gate+0,1
    Finch shows tune
    & Finch gazes
    [Next door something goes snip, snip, perfectly evenly. Finch begins to whistle.]

quest glass_2_boat number=55 price=2 opens=glass_2_map present=1*BoosterStamp
    scene pond+0,-0.7 Orvina=-1.4,0.7 Rook=0,0.65
    change
    Rook points
    Rook (joy, telescope): Hard to port! Breakers ahead!
    [He steers from the bank, by a string. A lily touches the boat. He turns green.]
    & Rook sighs
    Orvina (worry, hat): Are you seasick, Captain? On the lawn?
    Rook (worry): Altitude sick. We're four metres above ground.
    & Orvina laughs
    camera pond+0.3,-1.9 1.6
    [Seven ducks overtake the boat. Behind them swim the corks, all towards the house.]

quest glass_2_map number=56 price=1 opens=glass_2_piers
    scene plaza+1.4,-0.4 Orvina=-1.2 Juniper=2,-0.1
    change close=0,0.7
    Juniper shows ruler
    & Juniper points
    [She draws the last line. All of them meet in one place.]
    Juniper (surprise): 'Here somebody snores.'
    Orvina (worry, hat): Under my bed?
    & Orvina startles
    Juniper (talk): Deeper.
    scene door night then=Night zoom=1.9 Orvina=-0.7 Marmalade=0.3,0.2
    put lantern_light -0.15,-0.25
    Orvina squats
    Orvina (talk): Move over, cat. I want to listen, too.
    sound tap_water
    show droplet 0.75,0.35
    [A long way down, something drips.]

quest glass_2_piers number=57 price=1 opens=glass_2_bridge
    scene bridge Maud=-1.4 Orvina=-2.2,0.1 Teodor=1.3,-0.4 Finch=2.1,-0.5
    throw stone Maud -0.4,0.7
    Maud (worry): That stone was just lying about! On my sauerkraut! For twenty years!
    throw stone Teodor 0.4,0.7
    change close=0,0.8
    & throw paper Teodor 3.5,3.5
    throw paper Teodor 1.5,4
    & Finch gazes
    & Orvina gazes
    [Teodor's stone was a paperweight. Forty years of bills sail away over the valley.]
    & Teodor cheers
    Finch (sad): I walked round the hill with every one of those.
    Teodor (joy): Good morning! Any post?

quest glass_2_bridge number=58 price=2 opens=glass_3_cocoa
    scene bridge zoom=1.7 Teodor=-1.6 Juniper=-2.4,0.1 Finch=0.7,0.82
    finish bridge
    change
    Teodor shows ruler
    Teodor (worry): It slopes both ways.
    Finch goes -0.7,0.82
    Finch goes 0.05,0.9
    Finch (joy): Twelve steps! It used to be an hour!
    & Finch cheers
    Juniper points
    Juniper (cross): 'V., 7.' I'm not allowed to scratch things, and I'm nine!
    lay steps_and_dots -1.75,-0.35 size=0.85
    Finch goes -1,0.7
    Finch goes -0.65,-0.4
    & Finch gazes
    [Wet steps lead on to a grey gate. Finch stands on the last dot and admires the sky.]
    choose bridge

# ---- Cocoa for a thief. Wish: Juniper wants to see the thief. Turn: the thief would rather be arrested than thanked.
day glass_3 stars=2 pieces=3

quest glass_3_cocoa number=59 price=1 opens=glass_3_flower
    scene west_lawn evening Maud=-0.1,-0.7 Orvina=1.2,-0.7
    change close=-1.3,1
    & Maud looks
    [On the stove stands a pot that one could row in.]
    Orvina (laugh, hips): Maud, there are five of us!
    & Orvina startles
    Maud (talk): And the thief!
    Orvina (surprise, hips): The thief gets cocoa?
    Maud (cross): All night on his feet! With a full can! On an empty stomach!

quest glass_3_flower number=60 price=1 opens=glass_3_lights
    scene bud evening Ysolde=-0.6,-0.1 Orvina=0.65,-0.1
    change close=0,0.5
    Ysolde squats
    Ysolde (worry): Don't be nervous. They're really here for the thief.
    & Orvina bows
    [Everybody bends over the bud. It shuts a little tighter.]
    Teodor comes 1.8,0.6
    throw chair Teodor 0.4,0.3
    & Orvina squats
    Teodor squats
    [On Teodor's sawn-off chairs, everybody looks the bud straight in the face.]
    Orvina (laugh): So that's what they're for!
    Teodor (joy): Not a millimetre too short!

quest glass_3_lights number=61 price=2 opens=glass_3_guest present=30*Energy
    scene bud night Orvina=-0.55,-0.1 Ysolde=0.7,-0.1 Finch=1.4,0.95 Juniper=2.02,0.9 Maud=2.64,1
    put cup_steaming -0.25,-0.35
    put cup_steaming 0.35,-0.4
    put cup_steaming 1.75,0.7
    put cup_steaming 2.35,0.65
    put cup_steaming 2.9,0.75
    change lamps
    & Orvina squats
    & Ysolde squats
    & Finch squats
    & Juniper squats
    Maud squats
    sound step_wood_1
    Finch stands
    & Finch startles
    [Five cups steam. Outside: tap, tap. Finch gets a terrible cough.]
    Orvina (cross, hips): Mr Finch! Shh!
    Finch squats
    Finch shows match
    Finch shows tune
    Juniper (surprise): You know who it is!
    Finch (sad): Somebody who doesn't like to be seen.
    Juniper shows cup
    [Juniper thinks about that for half a cup of cocoa.]
    Juniper (talk): Then I'll shut my eyes.
    change glowworms
    wait 0.8

quest glass_3_guest number=62 price=1 opens=glass_3_hook
    scene bud night Orvina=-0.7,-0.1 Ysolde=0.85,-0.1 Maud=1.4,0.95 Juniper=2.02,0.9 Finch=2.64,1
    put cup_steaming -0.4,-0.35
    put cup_steaming 0.5,-0.4
    put cup_steaming 1.75,0.7
    put cup_steaming 2.35,0.65
    put cup_steaming 2.9,0.75
    & Orvina squats
    & Ysolde squats
    & Maud squats
    do BoolAnimationAction characterName=Juniper animation=hide_eyes isPlayAnimation=true directionToLook=-1
    Finch squats
    [Juniper has both hands over her eyes. Foot, dot. Foot, dot. Then it rains on the ferns.]
    Vesper appears 0.1,1.6
    put watering_can -0.45,1.5
    show droplet 0.7,2.4
    change
    wait 0.8
    Vesper (worry, cane): I was just passing.
    & Vesper gazes
    [It is midnight. The can holds eight litres. Nobody mentions it.]
    Maud shows cup
    & Vesper startles
    Maud (smile): Good morning.
    wait 1
    throw cup Maud Vesper
    Vesper (sad, cane): Good morning, Maud.
    Juniper (talk): Can I look now?
    wait 1
    Vesper (smile, cane): You may.
    do BoolAnimationAction characterName=Juniper animation=hide_eyes isPlayAnimation=false directionToLook=-1
    Juniper squats
    put cup_steaming 0.42,1.3
    [Six cups steam. The flower stays open until it gets light.]

quest glass_3_hook number=63 price=1 opens=glass_3_glass
    scene west_lawn Juniper=-0.8,-0.2 Vesper=0.7
    Juniper shows hammer
    change close=greenhouse+-0.5,1
    Vesper (worry, cane): If this gets about, people will thank me.
    Juniper shows map
    & Vesper nods
    Juniper (talk): I've rubbed you out. And I take back 'thief'.
    Vesper shows notes
    [Out of her glove comes a note that has been read often: 'Dear thief'.]
    Vesper (smile, cane): I shall keep the 'Dear'.
    & Juniper laughs

quest glass_3_glass number=64 price=2 opens=bells_1_clocks
    scene west_lawn evening Ysolde=-0.6 Vesper=0.5 Orvina=-1.6,-0.4 Juniper=1.5,-0.1
    [Ysolde has put down her fern. She stands in front of Vesper and breathes in.]
    Ysolde (worry): Nobody has ever been so good to a fern.
    Vesper shows fern
    Vesper (worry, cane): Adiantum capillus-veneris.
    & Vesper nods
    Ysolde shows heart
    Juniper (surprise): What did she say?
    Orvina (smile): 'You're welcome.'
    choose greenhouse
    change
