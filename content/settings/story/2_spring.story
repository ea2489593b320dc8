chapter spring

# ---- Three frogs deep. Wish: Juniper wants her frog back. Turn: what falls into the well comes out of the fountain.
day spring_1 stars=2 pieces=3

quest spring_1_bed number=11 price=1 opens=spring_1_map
    scene bed Orvina=-1.3
    change
    Orvina shows droplet
    [The fountain coughs and goes down to a trickle. A hydrangea speaks up.]
    Juniper appears 1.1,1.9
    & Orvina startles
    Juniper (talk): At breakfast it was three frogs deep. Now it's one frog, lying down.
    Orvina (surprise, hips): How long have you been in that bush?
    Juniper goes 1.2
    Juniper waves
    Juniper (smile): Today? Is it your bush? Do you always hum?
    Juniper looks
    wait 0.8
    Juniper (joy, frog): This is Litre. He's a bit less.
    friend Juniper

quest spring_1_map number=12 price=1 opens=spring_1_well
    scene well Orvina=-1.3 Juniper=1.3
    Juniper shows map
    Orvina (surprise, point): 'Here somebody snores.' That's my window!
    Juniper (talk): I put 'somebody'. That's discreet.
    Juniper points
    Juniper (joy): And this goes 'dong'.
    Juniper goes 0.5,0.3
    sound bell_shop
    change
    & Juniper cheers
    [She jumps. Dong.]

quest spring_1_well number=13 price=1 opens=spring_1_roof present=1*BoosterRadar
    scene well Orvina=-1.3 Juniper=1.3
    change
    throw boot 0,0.9 Orvina
    [Two boots. In gold thread: CAPT. ROOK.]
    Juniper (surprise, frog): Captain Rook's boots! He lost them over the high mountains.
    Orvina (talk): They're full of duckweed.
    Juniper (cross, frog): We don't talk about the duckweed.
    throw frog Juniper 0,0.9
    wait 1.2
    sound water_splash
    Juniper (worry): Litre?

quest spring_1_roof number=14 price=1 opens=spring_1_frog
    scene well Orvina=-1.8 Juniper=0.5,0.3
    Finch rushes 1.4
    & throw letter Finch 2.6,-0.3
    throw letter Finch -0.4,-0.6
    lay letters 0.75,-0.25 size=0.5
    Juniper goes -1,-0.2
    & Juniper startles
    Finch (cross): Nobody climbs into that well. Not for a frog. Not for anything.
    Finch shows saw
    sound build_saw
    change
    Juniper (worry): He dropped the post. He never drops the post.
    Orvina shows letter
    Orvina (worry, hat): 'Leave the w…' Perhaps it wasn't the weeds.

quest spring_1_frog number=15 price=1 opens=spring_1_beds
    scene plaza Orvina=-1.5 Juniper=1.2
    Juniper squats
    Juniper shows jar
    Juniper (sad): Is a frog lost if he knows where he is?
    sound water_splash
    change
    show frog -0.55,1.5
    Juniper stands
    & Orvina cheers
    Juniper cheers
    Juniper (joy, frog): Down the well, up the fountain! I need a map of underneath!
    throw torch Juniper Orvina
    Juniper (smile, frog): You can borrow this. You have to hit it.

quest spring_1_beds number=16 price=2 opens=spring_2_cans
    scene plaza Orvina=-1.8 Finch=1.3
    Finch looks
    wait 0.8
    Finch shows seeds
    Finch (talk, letter): 'To the lady in the straw hat.' Thirty years I've looked for her.
    Orvina (sad): And never found her?
    Orvina shows hat
    & Finch gazes
    [Finch looks at her hat. For quite a while.]
    Finch (joy, letter): Sign here, please.
    choose flowers
    change
    & Finch laughs
    Orvina cheers
    evening
    wait 1.5
    scene well then=Morning zoom=2 Orvina=-1.2
    show droplet 0.62,0.95
    [The bucket hangs on its hook, and drips.]
    Orvina looks
    Orvina (worry, hat): I hung that up dry.
    Teodor nears plaza

# ---- Two feet and a dot. Wish: catch whoever takes the water at night. Turn: the thief tucks them in.
day spring_2 stars=2 pieces=3

quest spring_2_cans number=17 price=1 opens=spring_2_stall,spring_2_bench
    scene well Juniper=1.3
    Orvina comes -1.3
    change
    Juniper (cross): I said six.
    Orvina (surprise, point): It is six.
    sound bell_shop
    & Orvina shrugs
    [In the village a clock strikes four. Another, offended, strikes eleven.]
    lay steps_and_dots -0.35,-0.3 size=0.8
    camera -0.2,-0.35 2.1
    & Juniper points
    [Wet footprints lead away from the well, beside each a small round dot.]
    Juniper (surprise): Foot, dot. Foot, dot. Who has a dot?

quest spring_2_stall number=18 price=1 opens=spring_2_sticks
    scene stall Orvina=-1.4
    Maud comes 1.3,-0.2
    change
    Maud waves
    Maud (joy, loaf): You're Orvina! You're too thin! Eat this!
    & Orvina startles
    throw bun Maud Orvina
    Maud (talk): Your thief? Goes tap, tap past my oven. Since I was little!
    Maud (sad): I always shout 'Good morning!' Never an answer.
    & Maud sighs
    friend Maud

quest spring_2_bench number=19 price=2 opens=spring_2_sticks present=1*BoosterMagnet
    scene bench Orvina=-1.3,-0.2
    Rook comes 0.85,-0.55
    throw boot Orvina Rook
    Rook (joy): Lost at nine thousand metres!
    Rook shows leaf
    & Orvina gazes
    & Rook gazes
    [Duckweed trickles out. Everybody looks at the sky.]
    Rook (talk, telescope): I saw your thief! A heron, tall as a door. Three legs.
    & Rook looks
    Orvina (surprise): Herons have two.
    Rook (smile): That's why I looked again.
    change
    Rook (joy): Carried down from the summit, by hand!
    [A small plate on the bench says: DUCK POND 2.]
    Orvina goes 0,0.4
    Orvina sits
    wait 0.8
    friend Rook

quest spring_2_sticks number=20 price=1 opens=spring_2_watch
    scene well Juniper=-1.2 Teodor=1.2 Orvina=-2.1,0.2
    Juniper shows notes
    Juniper (talk): Do you own a stick?
    Teodor (talk): Good morning.
    & Teodor bows
    Juniper (talk): Are you the water thief?
    Teodor (smile): Yes, for Sundays.
    & Orvina laughs
    Juniper (surprise): And you can still sleep at night?
    Teodor (cross): Certainly not!
    Juniper shows notes
    [Juniper writes for a long time. Then she rakes the path, very thoroughly.]
    & camera plaza+0.6,0 1
    change

quest spring_2_watch number=21 price=1 opens=spring_2_lavender
    scene bench night zoom=1.8 Orvina=-0.4,0.4 Juniper=0.4,0.4 Marmalade=0.35,-0.25
    put lantern_light -0.5,-0.15
    Orvina sits
    Juniper sits
    Juniper (joy): Mum says I can stay till nine. By the chapel clock.
    Orvina (talk, point): That one's stopped.
    Juniper (smile): I know.
    & Juniper shows zzz
    Orvina shows zzz
    scene bench then=Morning Orvina=-1.2 Juniper=0.85,-0.55
    lay steps_and_dots -0.2,-0.28 size=0.8
    change
    camera 0,-0.25 2
    & Juniper startles
    [A grey blanket, tucked in at the sides. Wet steps. And the path freshly raked.]
    Orvina (surprise, hat): Takes our water, tucks us in and rakes the path.
    & Orvina shrugs
    Juniper (cross): That's not how you do stealing!

quest spring_2_lavender number=22 price=2 opens=spring_3_card
    scene lavender Orvina=-1.2 Juniper=1.2,0.5
    change bed_lavender_2 lavender
    Juniper shows notes
    Juniper (talk): 'Dear thief, leave us some.' Is that strict enough?
    Orvina (smile, point): Put: 'And thank you for the blanket.'
    Juniper sighs
    Juniper (worry): Now it's not strict at all.
    scene bench then=Morning zoom=1.7 Orvina=-1.3,-0.1 Juniper=0.85,-0.55
    put watering_can 0.05,0.46 up=0.31 size=0.62
    change
    [Blanket and note are gone. A can stands there, rinsed, its handle to the left.]
    Juniper shows sun
    & Orvina cheers
    Juniper (joy, frog): Noon! And still three frogs!

# ---- Tea at four. Wish: Vesper Crane wants to buy Brookhollow. Turn: nobody knows its fountain as well as she does.
day spring_3 stars=3 pieces=3

quest spring_3_card number=23 price=1 opens=spring_3_table
    scene door Orvina=0.95 Juniper=-0.3,0.1
    Finch comes 2.05
    throw card Finch Orvina
    Finch (worry, letter): From Miss Crane. Mind the edges.
    Orvina (worry, hat): 'I am coming to tea at four.' By whose clock?
    Finch (talk): Hers. The others don't dare.
    & Finch shrugs
    Juniper shows shears
    change
    Juniper (joy): I've made it look serious!
    & Juniper cheers
    camera -2.15,0.1 2
    & Orvina laughs
    [It is a frog.]

quest spring_3_table number=24 price=1 opens=spring_3_early
    scene tea Orvina=-1.8 Maud=1.75
    choose cloth
    change
    & Orvina goes -1.3
    Maud goes 1.3
    throw loaf Maud 0,1.1
    Maud (joy, loaf): Grandmother's tea loaf! Nearly.
    & Maud shrugs
    Orvina (smile): Nearly?
    Maud (talk): Miss Crane tries it every Sunday, says 'Nearly' and buys a whole one.

quest spring_3_early number=25 price=1 opens=spring_3_tea present=20*Energy
    scene door Orvina=-1.4
    change close=0.4,1
    sound door_open
    Vesper appears 0,0.9
    Vesper goes 1.5
    & Vesper looks
    Orvina shows watch
    Vesper (talk, cane): I am punctual. The valley is late.
    & Orvina looks
    Vesper (talk, cane): Your shelf goes from U straight to W.
    Orvina (smile): Have you lost something?
    Vesper (cross, cane): I do not lose things.
    & Orvina shrugs
    friend Vesper

quest spring_3_tea number=26 price=1 opens=spring_3_bench
    scene tea+0.7,0 Orvina=0.5,0.1 Vesper=-2.2,-0.4 Juniper=1.3,0.1
    throw cheque Vesper -0.7,1.1
    Vesper (talk, cane): I wish to buy Brookhollow.
    Juniper (surprise): Is that frogspawn?
    Vesper (cross, cane): Those are noughts.
    & Juniper startles
    Vesper (talk, cane): I would lock the garden. For good.
    show leaf -1.5,1.3
    [Meanwhile her left hand frees the rose bush of dead leaves, quickly and kindly.]
    Orvina (smile): I'll think about it. Until Thursday.
    & Orvina shrugs
    Vesper (sad, cane): I have waited forty years. I can wait for a Thursday.
    Vesper leaves grey_gate
    wait 1.5
    change close=-1.5,0.7

quest spring_3_bench number=27 price=2 opens=spring_3_fountain
    scene plaza+2,0 Orvina=-0.9,-0.2 Juniper=-1.7,-0.35
    Juniper shows ruler
    Juniper (surprise): The same dot!
    Orvina (talk, hips): She has a pump and two taps. Nobody's that thirsty.
    Rook comes 1.4,0.2
    change
    Rook (joy): From the same summit! What a climb! The ducks alone!
    Juniper shows duck
    & Orvina gazes
    & Juniper gazes
    & Rook gazes
    [Silence. Everybody looks at the sky.]
    Rook (worry): Mountain ducks.
    & Orvina laughs

quest spring_3_fountain number=28 price=2 opens=bakery_1_oven
    scene plaza Orvina=-1.3 Juniper=-1.95,-0.15 Teodor=1.3,-0.3 Finch=-2.58,0.1
    Orvina shows letter
    Orvina (talk): 'Your top bowl is upside down. It has bothered me for days.'
    Juniper (surprise): For days? She was here for an hour.
    & Orvina shrugs
    sound water_splash
    change
    Teodor (talk): The wide side up, I'd say.
    Orvina (laugh, hips): I asked you that a week ago!
    show tune 0,2.4
    [The fountain hums. Two notes, and again the same two.]
    Vesper appears gate+1.7,0
    camera gate 1.1
    wait 1.2
    Vesper leaves south_gate
    & Finch sighs
    camera plaza 1.3
    Finch (sad): Two notes. It used to know the rest.
