chapter bakery

# ---- Twenty years of 'Nearly'. Wish: Maud wants to hear something other than "Nearly". Turn: the eagle that stole the recipe purrs.
day bakery_1 stars=2 pieces=3

quest bakery_1_oven number=29 price=1 opens=bakery_1_sunday
    scene oven zoom=1.9 Orvina=-0.95,0.1 Maud=0.25,0.6
    Maud hides
    put legs_in_oven 0.23,1.05 up=0.1 size=0.56 plays=sway
    [Out of the old oven beside the cottage stick two legs.]
    Orvina (worry): Maud? Are you stuck?
    & Orvina startles
    Maud (joy): GOOD MORNING! IT ECHOES!
    effect smoke 0.3,1.6
    take legs_in_oven
    change
    Maud appears 1.1
    Maud (cross): Every Sunday Miss Crane tastes my loaf: 'Nearly'! Grandmother's oven will show her!
    Orvina (smile): And what should she say?
    Maud (joy): Anything! 'Ouch' would do!
    & Orvina laughs

quest bakery_1_sunday number=30 price=1 opens=bakery_1_ask
    scene counter Orvina=-1.85,0.8 Maud=-1,0.45 Vesper=1.2,0.2
    change close=0,0.6
    throw loaf Maud Vesper
    [Vesper chews. She sees the old oven, and for a moment she forgets to chew.]
    Vesper (talk, cane): Nearly.
    & Orvina sighs
    Vesper leaves grey_gate
    wait 2.4
    Maud cheers
    Maud (joy): She paused! Did you see? She paused!
    Orvina (surprise): For one breath.
    Maud (joy): In twenty years she's never needed one!

quest bakery_1_ask number=31 price=1 opens=bakery_1_arch present=1*BoosterRadar
    scene cottage Orvina=-1.3 Maud=1.2
    throw leaf 0.2,1.4 2.4,0.2
    Maud (talk): I asked Grandmother for the recipe. 'Ask your grandfather!'
    & Maud shrugs
    Orvina (talk): And your grandfather?
    Maud (cross): 'Ask your grandmother!' I was a very athletic child!
    sound door_open
    camera 0,0.3 2.1
    change
    & Orvina startles
    [Behind the door, up to the ceiling: pans.]

quest bakery_1_arch number=32 price=2 opens=bakery_1_chimney
    scene arch Orvina=-2,-0.1 Maud=-1.2 Rook=1.1
    Rook shows hammer
    change
    Maud shows photo
    [A bride with a jar for a bouquet, a groom, a boy in goggles. Maud turns it over.]
    Maud (talk): 'On the way to the chapel. Recipe still there.' And then?
    Rook (talk): Then came the eagle! Straight at the groom!
    & Rook points
    Orvina (surprise, hips): What kind of eagle?
    Marmalade appears 0.1,0.3
    Rook (joy): Orange! With whiskers! It purred!
    sound cat_meow
    Marmalade flees
    & Orvina laughs
    [The cat remembers an appointment.]

quest bakery_1_chimney number=33 price=2 opens=bakery_1_roof
    scene cottage Orvina=-1.6 Rook=2.3,-0.2 Finch=0.78,0.55 Juniper=-0.7,0.3
    put ladder_leaning 1.15,0.6
    effect smoke 1.9,1.3
    Orvina faces Rook
    Rook (worry): Three metres? I don't start below nine thousand.
    & Rook shrugs
    Juniper goes 0,0.7
    Juniper hides
    Juniper appears 1.2,2.8
    Juniper (joy): I'm up here already!
    do BoolAnimationAction characterName=Finch animation=hold_side isPlayAnimation=true directionToLook=6
    [Finch holds the ladder with both hands and his eyes shut.]
    Juniper (surprise): Somebody lives in here! With nine spoons!
    & Orvina startles
    throw spoon 0.8,3.2 -0.5,0.1
    & Rook startles
    throw bell 0.8,3.2 1.4,0.1
    throw ring 0.8,3.2 0.2,0
    take ladder_leaning
    do BoolAnimationAction characterName=Finch animation=hold_side isPlayAnimation=false directionToLook=0
    change close=0.5,2.4
    Juniper appears -0.7,0.3

quest bakery_1_roof number=34 price=2 opens=bakery_2_cat
    scene cottage Orvina=-1.4 Maud=1.2 Juniper=2,-0.1
    choose cottage
    change
    & Juniper cheers
    Orvina cheers
    evening
    Maud shows ring
    Maud (surprise): 'For Ada.' That's Grandmother's wedding ring!
    Maud (laugh): She wore a curtain ring! This one was 'being altered'! For fifty-one years!
    & Maud laughs
    Juniper shows paper
    Juniper (surprise): There's paper stuck to it. 'Tea loaf, for tw…'
    camera attic 1.4
    show paper attic+0,0.8
    [Behind the attic window something turns over and rustles.]

# ---- One half each. Wish: Maud wants Grandmother's recipe whole. Turn: Grandmother didn't write a word of it.
day bakery_2 stars=2 pieces=3

quest bakery_2_cat number=35 price=1 opens=bakery_2_bed
    scene door Orvina=-1.5 Juniper=1.3 Marmalade=0.3,0.3
    Marmalade shows zzz
    Juniper shows notes
    Juniper (talk): 'Nine: sleeps. Ten: sleeps. Eleven: sleeps somewhere else.'
    & Juniper shrugs
    Orvina (smile): Where is somewhere else?
    Juniper points
    camera attic+0,-0.4 1.9
    change
    Juniper (joy): Up there. And it rustles when she turns over!

quest bakery_2_bed number=36 price=2 opens=bakery_2_herbs
    scene oven Maud=-1.15,0.3
    Orvina comes 1.3
    put hatbox 0.5,-0.1
    [In a hatbox lies half a sheet of paper, and on that lies the cat.]
    & Orvina startles
    Maud (joy): THERE IT IS!
    Orvina (worry, point): Whisper!
    sound door_shut
    effect smoke -1.7,1.9
    & Maud startles
    [Maud whispers. Two cups break in the cottage.]
    take hatbox
    put cat_cushion 0.25,0.72 size=0.62
    change close=-0.7,1.4
    [A cushion by the warm oven. The cat moves, entirely of its own accord.]
    Maud shows paper
    Maud (worry): 'Two pounds of flour, one of pears, a good handful of b…' Of what?
    & Orvina shrugs

quest bakery_2_herbs number=37 price=1 opens=bakery_2_jar present=20*Energy
    scene herbs Orvina=-1.1 Teodor=1.1
    change close=0,0.3
    show herb 0,1
    Orvina (talk): Mr Bell, is that a weed?
    Teodor (talk): Good morning.
    & Teodor bows
    throw herb 0,0.5 2.8,1
    [She pulls it out and throws it on the compost heap.]
    Orvina (smile): Some peppermint tea?
    Teodor startles
    Teodor (worry): No! Goodness, no!
    Orvina (surprise): Camomile, then?

quest bakery_2_jar number=38 price=1 opens=bakery_2_halves
    scene well Orvina=-1.3 Maud=1.3
    & Orvina startles
    throw jar 0,0.9 Orvina
    Orvina (worry): It's breathing.
    throw jar Orvina Maud
    Maud (joy): Grandmother's sourdough! Sixty years old and starving!
    scene counter Orvina=-1.1,0.45 Maud=1.2,0.2
    change close=0,0.6
    & Maud laughs
    [It gets a spoonful of flour, and burps. Under the lid sticks half a sheet of paper.]
    Maud shows paper
    Maud (joy): 'Bake for an hour. O. M.' Oven, medium!
    & Maud cheers

quest bakery_2_halves number=39 price=1 opens=bakery_2_sign
    scene cottage+-0.8,0 Orvina=0 Maud=1.7
    & throw paper Orvina 0.8,1.2
    throw paper Maud 0.9,1.2
    show recipe 0.85,1.5
    [The halves fit. Across the back, from one to the other, runs one line.]
    Maud (talk): 'One half each. Now you'll have to stay together. O. M.'
    Orvina (smile): That's very kind of the oven.
    Maud startles
    Maud (surprise): 'Ask your grandfather!' They both thought the other still had a half!
    Maud shows ring
    change close=-1,1.2
    & Maud nods
    Orvina (smile): They did stay together.

quest bakery_2_sign number=40 price=2 opens=bakery_3_weed
    scene cottage evening Orvina=-1.4 Maud=1.1 Finch=1.9,-0.1
    Maud shows brush
    change close=0,1.8
    [The sign is to read GRANDMOTHER'S LOAF. Orvina holds the recipe beside her letter.]
    Orvina (worry, point): Maud, the keeper wrote this. Not your grandmother.
    Maud sighs
    Maud (sad): Then there never was a Grandmother's loaf.
    Finch (smile): Oh, there was. Nearly right for fifty-one years, and never a crumb left.
    Maud runs 1.42,-0.13
    Maud faces Finch
    & Finch startles
    Maud shows heart
    [The hug takes a while. The sign stays as it is: GRAND.]

# ---- One whole chair. Wish: Maud wants the whole valley round one loaf. Turn: the one who could say whether it's right stays away.
day bakery_3 stars=2 pieces=3

quest bakery_3_weed number=41 price=1 opens=bakery_3_cards
    scene thyme Ysolde=0.65
    Ysolde squats
    show herb 0,0.8
    Ysolde (sad): She didn't mean it. She just doesn't know you yet.
    Orvina comes -1.1
    Orvina waves
    Orvina (smile, hat): Good morning!
    Ysolde faces right
    Ysolde (worry): Tell her you're brook thyme. And that I'm Ysolde.
    Orvina squats
    Orvina (talk): Tell Ysolde I'm sorry. And that I need a handful of you.
    change close=0,0.5
    Ysolde (joy): Forty years without one of you! You do like water that's going places.
    friend Ysolde

quest bakery_3_cards number=42 price=1 opens=bakery_3_ducks
    scene white_gate Orvina=-1.2 Maud=-2,0.1 Finch=1 Teodor=1.8,-0.1
    change
    Finch shows letter
    Finch (worry, letter): At six? Then they'll arrive from three until midnight.
    & Teodor looks
    Orvina (talk, hat): Mr Bell, which clock is right?
    Teodor (talk, watch): Good morning.
    & Teodor sighs
    Maud (joy): Write: 'As soon as you can smell it!'
    Teodor (sad, watch): None of them.

quest bakery_3_ducks number=43 price=2 opens=bakery_3_chairs present=1*BoosterMagnet
    scene meadow Rook=0.5,-0.2 Juniper=-2.3
    change
    put ducks_marching -0.75,-0.15 size=0.62
    Rook points
    Rook (joy): I learned this in the high pastures! Alone among eagles!
    & move ducks_marching 0,-0.15 seconds=1.5
    Rook goes 1.3,-0.2
    & Juniper laughs
    [He takes one step. Seven ducks take seven.]
    Juniper (talk): I think they want their benches back.
    Rook (worry): I have never seen these ducks before.
    put duck_asleep 1.32,-0.28 size=0.72
    [The first one sits down on his boot and goes to sleep.]
    Rook sighs
    Rook (sad): Hello, Margaret.

quest bakery_3_chairs number=44 price=1 opens=bakery_3_dog
    scene meadow Orvina=-1.4 Maud=-2.2,0.1 Teodor=1.3 Juniper=2,-0.1
    put chairs_uneven 0,-0.05 size=0.66
    Orvina (smile, point): Just a little off this one, Mr Bell.
    sound build_saw
    Teodor shows saw
    take chairs_uneven
    put chairs_sawn 0,-0.05 size=0.66
    [He saws. Now the others are too high. He saws. The sun moves on. He saws.]
    Teodor (joy): They agree! Every one of them!
    & Teodor cheers
    [The chairs come up to Orvina's ankles.]
    & Orvina laughs
    Maud (joy): Then it's a picnic!
    take chairs_sawn
    throw chair Juniper 0,0.8
    change
    Juniper (talk): I hid one. Miss Crane doesn't do grass.

quest bakery_3_dog number=45 price=1 opens=bakery_3_supper
    scene oven Orvina=-1.15,0.3 Maud=1.1,0.1 Finch=1.9,-0.1
    throw loaf 0.3,1.7 4.5,0.5
    & Maud looks
    [Maud opens the oven. The smell walks out of the gate and turns left.]
    put dog 6.4,-0.75
    move dog 0.6,-0.45 seconds=2.4
    Finch (surprise): The dog's coming! On a Tuesday!
    put village 7.6,-0.35 size=0.64
    move village 4.1,-0.35 seconds=2.5
    & Maud waves
    [Behind the dog comes the village.]
    Orvina (worry, hat): But he's the signpost! How will they all find their way home?
    take dog
    change close=0.3,1
    Finch (smile): I don't suppose they will. We'll want lanterns.

quest bakery_3_supper number=46 price=2 opens=glass_1_path
    scene meadow evening zoom=1.45 Orvina=-1.3 Maud=-2.1,0.2 Juniper=-2.8,-0.1 Finch=1.3 Rook=2.1,0.2 Teodor=2.9
    choose lanterns
    change
    put village 0.15,1.55 size=0.5
    & Orvina squats
    & Maud squats
    & Juniper squats
    & Finch squats
    & Rook squats
    Teodor squats
    Juniper (worry): Is Miss Crane late?
    Finch (sad): She is never late.
    Maud shows loaf
    [Maud breaks the loaf. Blanket by blanket it grows quiet.]
    Rook (surprise): I know this. I was eight.
    [Everybody waits for the eagle. It doesn't come.]
    Orvina (talk): Mr Finch, what did O. M. stand for?
    Finch (sad): Odile Marsh. Her slices were thicker.
    sound step_wood_1
    [Behind the hedge: tap, tap, tap, going away. Finch puts a thick slice in his satchel.]
    scene counter then=Morning Orvina=-1.85,0.8 Maud=-1,0.45 Finch=2.3,0.1
    throw card Finch Maud
    Maud (surprise): 'Exactly.'
    Finch (talk, letter): I am to say that it rained.
    & Finch shrugs
    [The ink has run. There hasn't been a cloud for days. Maud says nothing.]
