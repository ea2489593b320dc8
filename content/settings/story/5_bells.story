chapter bells

# ---- A thirsty clock. Wish: Teodor wants one clock to agree with another. Turn: for forty years he has been repairing the wrong thing.
day bells_1 stars=2 pieces=3

quest bells_1_clocks number=65 price=1 opens=bells_1_door
    scene clocks Teodor=-1.2
    sound HO_clock
    change close=0,0.7
    Teodor runs 1.2
    Teodor (joy, watch): These two! To the second!
    & Teodor cheers
    & Orvina rushes -2.1
    Juniper rushes -1.3,0.1
    Juniper (talk): They've stopped.
    Teodor faces left
    & Teodor sighs
    Teodor shows clock
    Teodor (sad): But they stopped together.

quest bells_1_door number=66 price=1 opens=bells_1_windows
    scene chapel Orvina=-1.2 Finch=1
    sound step_wood_2
    Finch shows parcel
    Finch (talk): 'To the bell-ringer. Urgent.' I came every day for a year.
    sound door_open
    change close=0,1.4
    throw parcel Finch Orvina
    & Finch startles
    Orvina (surprise): Ear plugs.
    Finch (sad): I did knock. He never heard me.
    & Orvina shrugs

quest bells_1_windows number=67 price=2 opens=bells_1_rope present=1*BoosterRadar
    scene chapel Orvina=-1.4 Maud=1.4
    [Two windows, two angels. Wing, wing. Halo, halo. Lily…]
    & Orvina points
    show bun 0.7,1.7
    Orvina (surprise, point): This one's holding a bun.
    Maud (joy): Grandfather paid for that window! In buns!
    Orvina (talk): So he should get a lily as well?
    & Orvina startles
    Maud (cross, loaf): The OTHER one gets a bun!
    choose glass
    change
    camera 0,0.3 2
    & Maud nods
    [Both angels look well fed.]

quest bells_1_rope number=68 price=1 opens=bells_1_wheel
    scene chapel Orvina=-1.4 Rook=0.8 Finch=1.7,-0.1
    Rook shows knot
    Rook (joy): The sevenfold summit knot! Nobody can undo it!
    & Rook startles
    Orvina (worry): You're in it, Captain.
    Rook hides
    camera 0,0.4 1.6
    change
    put rook_on_rope 0.12,0.55 up=2.65 size=0.52 plays=moves/hang
    [They haul the rope up, and the captain with it. At three metres he shuts his eyes.]
    Rook (worry): That'll do! Nine thousand is plenty!
    take rook_on_rope
    Rook appears 0.8
    & Rook bows
    & Finch laughs

quest bells_1_wheel number=69 price=1 opens=bells_1_drawing
    scene chapel Finch=-0.68,0.57 Juniper=0.1,0.6 Teodor=1.7,-0.1
    put ladder_leaning -0.3,0.62
    Juniper hides
    do BoolAnimationAction characterName=Finch animation=hold_side isPlayAnimation=true directionToLook=6
    [Finch holds the ladder, eyes shut. Juniper's boots disappear into the tower.]
    camera 0,0.3 1.55
    change
    Juniper (surprise): There's a water wheel up here!
    Finch (worry): Are you holding on?
    Juniper (talk): With which hand? I'm drawing.
    camera 0,1.9 2.4
    put cat 0.02,0.6 up=2.12 size=0.42
    sound tile_clock
    do BoolAnimationAction characterName=Finch animation=hold_side isPlayAnimation=false directionToLook=0
    [The cat turns over in the wheel. For the first time in forty years the tower says: tick.]
    & camera 0.7,0.3 1.5
    Juniper appears 0.4,0.2
    & Teodor cheers
    Teodor shows alarm

quest bells_1_drawing number=70 price=2 opens=bells_2_ladder
    scene chapel Orvina=-1.3 Teodor=1.2
    Teodor shows scroll
    Orvina (talk): Is the clock badly broken, Mr Bell?
    & Teodor points
    [His finger follows a blue line: brook, wheel, clock. And on to every house in the valley.]
    Orvina (surprise, hat): All the clocks hung on the brook?
    Teodor shows glasses
    Teodor (sad): It isn't broken. It's thirsty.
    change
    scene clocks evening then=Evening Teodor=-1.1
    Teodor faces right
    Teodor (sad): I beg your pardon.
    & Teodor bows
    wait 1.5
    Teodor goes 1.1
    sound tile_clock
    show bird -0.7,1.4
    [He goes on to the second clock. Behind him the first says: cuckoo.]

# ---- The keeper's book. Wish: Orvina wants to know why Odile Marsh left. Turn: the answer has one letter and is seven years old.
day bells_2 stars=2 pieces=3

quest bells_2_ladder number=71 price=1 opens=bells_2_book
    scene herbs Orvina=-1.2 Maud=1.1 Finch=2,0.3
    put ladder_leaning 0,-0.03 size=0.42
    [The beans are climbing up half a polished ladder.]
    Orvina (surprise, point): Maud, that's from my library!
    Maud (joy): These beans have never been so well read!
    take ladder_leaning
    & Orvina startles
    throw ladder 0,0.8 Orvina
    Maud shows beans
    Maud (worry): And who's holding them now?
    Finch shows umbrella
    Finch (joy): I could spare three umbrellas.
    & Maud cheers
    change herb_bed close=0,0.5
    camera door+2.5,1 1.8
    change

quest bells_2_book number=72 price=1 opens=bells_2_queue
    scene tea Orvina=-1.3 Teodor=1.2 Maud=2,-0.1
    Teodor shows ruler
    Teodor (surprise): A level table! In this valley!
    [Under the shortest leg lies a book. Cups, cake and cat slide off to the left.]
    & Maud startles
    & Teodor startles
    & throw cup 0.2,1.1 -2.2,0.3
    throw book 0,0.5 Orvina
    scene desk Orvina=-0.9 Maud=1.1,0.3
    change close=0,0.7
    Orvina shows book
    Orvina (smile): 'One red mitten. Taken home at once, it was snowing.'
    Maud shows mitten
    Maud (surprise): That's mine! I never knew it was gone!
    & Maud cheers

quest bells_2_queue number=73 price=2 opens=bells_2_numbers present=1*BoosterClock
    scene desk+-1,0 zoom=1.35 Juniper=1.7,0.2 Maud=0.2 Rook=-0.6,-0.1 Teodor=-2.3,-0.2 Ysolde=-3,-0.3
    [Everybody only wants to look himself up. Nobody is on his own page.]
    Maud (laugh): 'One set of teeth, from the soup.' Whose? WHOSE?
    & Maud laughs
    [Half the queue shuts its mouth.]
    Juniper shows book
    Juniper (talk): 'One balloon, striped, from the d…'
    Rook runs 0.9,0.3
    Juniper (surprise): There's a thumb on it.
    Rook (worry): It's having a rest.
    & Ysolde gazes
    & Teodor gazes
    & Maud gazes
    & Juniper gazes
    & Rook gazes
    [Everybody looks at the sky.]
    change close=-1.3,0.4

quest bells_2_numbers number=74 price=1 opens=bells_2_finch
    scene chapel Orvina=-1.3 Maud=-2.1,-0.1 Teodor=1.2 Finch=2,-0.1
    Maud shows eight
    [Two gold numbers are missing. Maud fetches the 8 out from under her soup.]
    Maud shows soup
    Maud (sad): But it takes two pots!
    & Finch startles
    Orvina (talk, point): Now only the six is missing.
    Finch shows sweat
    Finch (worry): Not the one that I delivered to number nine?
    & Orvina laughs
    change close=0,2.2

quest bells_2_finch number=75 price=1 opens=bells_2_page
    scene postbox evening Orvina=-1.4 Finch=-0.04,0.22
    change
    Orvina shows book
    Orvina (talk): 'Letter to the next keeper. In our own box.'
    & Finch startles
    Orvina (smile): Was it you, Mr Finch?
    Finch sits
    Finch shows hedgehog
    [The inside of his satchel is covered with hedgehogs, cut out of wrapping paper.]
    Finch (smile): Somebody kept sending strangers their buttons back. With a hedgehog.
    Finch (sad, letter): And I had a letter that was looking for somebody.
    throw badge Finch Orvina
    [He hands her his badge. She polishes it on her sleeve and pins it on again.]
    throw badge Orvina Finch
    Orvina (smile, hips): Correctly delivered.
    & Orvina bows

quest bells_2_page number=76 price=2 opens=bells_3_clapper
    scene desk evening Orvina=-0.9 Juniper=0.8,0.2 Finch=1.6,0.4
    Juniper shows book
    Juniper (talk): 'Ten to nine. V., seven, music box.'
    throw book Juniper Orvina
    [There is one more line. She doesn't read it out.]
    Orvina (sad): 'Both too heavy.'
    Juniper faces left
    wait 0.7
    Juniper faces right
    & Finch sighs
    [Juniper looks at the bridge. At the railing round the well. At Finch.]
    camera chapel+0,1.2 2
    change
    wait 1
    camera desk 1.5
    Juniper (sad): I think I'll go home now.
    Finch shows lantern
    Juniper leaves gate
    Finch leaves gate
    wait 1.6
    Maud nears plaza

# ---- Foot, foot. Wish: Finch wants to hear the bell before he retires. Turn: it rings for somebody who has gone.
day bells_3 stars=2 pieces=3

quest bells_3_clapper number=77 price=1 opens=bells_3_notes
    scene counter Orvina=-1.3,0.4 Maud=0.15,0.4
    sound build_hammer
    & throw nut 0,1 -0.4,0.2
    Maud shows clapper
    & Orvina startles
    [Maud swings something iron, as long as her arm. The counter jumps. So does the nut.]
    Orvina (surprise, hips): Where did you get that nutcracker?
    Maud (joy): From Grandfather! A bit heavy, but good!
    Orvina (talk): And how many nuts has it cracked?
    Maud (cross): None yet! They're stubborn!
    & Maud shrugs
    throw clapper Maud Orvina
    scene chapel+0,0.6 Orvina=-1.3,-0.6 Maud=1.3,-0.6
    change close=0,1.6
    & Maud cheers
    & Orvina cheers
    sound bell_shop
    wait 0.6

quest bells_3_notes number=78 price=1 opens=bells_3_bench
    scene chapel zoom=1.4 Orvina=-0.8,0.3 Juniper=-1.7,-0.1 Finch=1 Maud=1.8,-0.1 Rook=2.6,-0.2
    sound bell_chapel
    change
    [The fountain hums its two notes. Orvina knocks on the bell, and it hums the third.]
    Finch (joy): Yes! And then it goes on like this!
    & Finch shows tune
    & Maud shows tune
    Rook shows tune
    & Rook cheers
    [Each hums something else. The captain's has a chorus.]
    Juniper (worry, frog): Where are a frog's ears? I have to hold them shut.
    sound music_box_start
    show tune -3,2
    & Orvina looks
    [Behind the hedge somebody hums on, and every note is right. Then it breaks off.]
    Orvina (surprise): And then?
    wait 1.2

quest bells_3_bench number=79 price=2 opens=bells_3_read present=1*BoosterMagnet
    scene chapel Orvina=-1.2 Juniper=-2,-0.1 Finch=1.9,-0.1 Marmalade=0.1,-0.3
    Juniper shows beans
    Juniper (talk): White bean: we show her. Black bean: we don't.
    throw beans Juniper 0.1,0.1
    Marmalade hides
    put cat_in_cap 0.1,-0.3
    sound cat_purr
    & Finch startles
    [When Finch's cap comes back, the cat is sitting in it and licks its whiskers.]
    & Orvina laughs
    Juniper (cross): She's eaten the result!
    Orvina shows book
    Orvina (talk): I'd want to know.
    Finch shows beans
    Finch (sad): Then somewhere quiet. With a cushion.
    change close=0.9,1

quest bells_3_read number=80 price=1 opens=bells_3_lamps
    scene chapel Vesper=0.9,0.55 Orvina=-1.7,-0.1
    Vesper sits
    Vesper shows book
    Vesper (talk): There is a comma missing.
    Vesper shows pen
    Vesper (cross): She even wrote down what she took from me.
    wait 1
    [The last line. Her right hand closes round her left wrist, the way one holds a child.]
    Vesper (sad): She only had two hands.
    Vesper stands
    do SetCharacterSkin characterName=Vesper characterSkin=VesperWithoutCane
    & Orvina sighs
    Vesper leaves grey_gate
    wait 1.2
    change close=0.9,1
    lay steps 0.2,-0.15 size=0.85
    camera 0.3,0 2
    [The cane leans on the bench. On the wet path: foot, foot. No dot.]
    Teodor nears plaza

quest bells_3_lamps number=81 price=1 opens=bells_3_bell
    scene chapel evening Orvina=-0.8,-0.3 Maud=-1.6,-0.3 Rook=1.3,-0.2
    Maud (sad): In the dark. Without her stick.
    Orvina shows lantern
    & Orvina sighs
    [Orvina goes from door to door. Nobody can spare a lamp.]
    Rook (worry): Mine? Impossible. It was at the Pole with me.
    throw lantern Rook -0.4,2
    throw lantern Rook -0.2,2.1
    Rook (sad): They don't like sleeping alone.
    put village 2.75,0 size=0.6
    put village_light 2.75,-0.02 size=0.6
    camera 0.7,0 1
    & Maud cheers
    [Behind him stands the whole village, a lamp in every hand.]
    & change
    camera grey_gate+2,1.5 1 seconds=4
    wait 0.8

quest bells_3_bell number=82 price=2 opens=music_1_cane
    scene chapel evening zoom=1.4 Finch=0.8 Orvina=-0.7 Juniper=-1.27,-0.3 Maud=-1.85,-0.05 Teodor=1.43,0.05 Rook=2.08,-0.2
    put village 3.1,0 size=0.55
    put village_light 3.1,-0.02 size=0.55
    Finch (worry): What does one ring for somebody who wants to be left alone?
    Orvina (smile, hat): Good night.
    choose chapel
    night
    throw sock 0.2,1 0.3,3.4
    sound bell_chapel
    & Juniper gazes
    & Maud gazes
    & Finch gazes
    show bell 0,3.4
    camera grey_gate+0,0.3 1.9 seconds=3.5
    change
    wait 1
    Finch (smile): It's arrived.
