chapter music

# ---- What duck pond?. Wish: Rook wants his balloon back. Turn: he tells the truth, and nobody will have it.
day music_1 stars=2 pieces=3

quest music_1_cane number=83 price=1 opens=music_1_steps
    scene grey_gate+0,-1.1 zoom=1.7 Orvina=1.8,-0.45 Juniper=0.9,-0.4
    sound step_wood_2
    Juniper (worry): She's in. I can hear her being quiet.
    Juniper shows label
    Juniper (talk): 'V. Crane. Lost…'
    Orvina (smile): She doesn't lose things.
    Juniper shows pen
    Juniper (smile): 'V. Crane. Whenever she likes.'
    & Orvina nods
    change

quest music_1_steps number=84 price=1 opens=music_1_roof
    scene door Orvina=-1.2 Finch=0.9,0.3 Rook=1.75,0.45
    change close=0.3,1.3
    sound bell_shop
    & Orvina startles
    Finch shows bell
    Orvina (surprise, point): Mr Finch, I'm standing beside you.
    Finch (joy): For forty-three years I had to knock here!
    sound bell_shop
    show duck 0,1.1
    & Rook gazes
    [He rings again. Out of the hatch somebody answers: quack.]
    Rook (worry): I heard nothing.
    & Orvina laughs

quest music_1_roof number=85 price=2 opens=music_1_rope present=30*Energy
    scene door+1,0.5 zoom=1.25 Orvina=-2,-0.5 Teodor=1.2,-0.35
    finish house
    change
    Teodor shows ruler
    Teodor (talk): Sixty-one centimetres of cat.
    & effect rain 0,4.6
    Orvina (worry, hat): It's starting to rain! Is the gutter straight?
    throw cat 1.8,2.6 -0.3,2.5
    & Orvina gazes
    & Teodor cheers
    [The gutter fills. The cat sails past, sitting, in no hurry.]
    Teodor (joy): Straight as a whisker!
    choose house

quest music_1_rope number=86 price=1 opens=music_1_cloth
    scene door Orvina=-1.6 Maud=0.95 Finch=1.65,0.3
    change close=0,0.9
    throw bun Maud -0.6,0.8
    Orvina (laugh, hips): Maud, it's nine metres!
    Maud (worry, loaf): And if there's a queue on the way up?
    & Maud points
    [She counts heads and writes the number on the hatch, in flour.]
    Maud (sad): I want the same number back.
    Finch shows knot
    & Orvina laughs
    [Finch ties the rope to the winch. Then to the oak. Then to himself.]

quest music_1_cloth number=87 price=1 opens=music_1_balloon
    scene door Orvina=0,0.9 Juniper=-1.3 Rook=1.6
    Orvina hides
    Rook faces right
    & Rook gazes
    Orvina (surprise, point): There's something striped down here!
    Rook (worry): A marquee. They migrate at this time of year.
    throw balloon 0,0.8 4,2
    throw duck 0,0.8 0.8,0.2
    scene washing Rook=1.4 Juniper=-1.3
    change
    put duck 0.1,0.35 up=0.3 size=0.62
    & Rook startles
    [In the striped cloth sits a duck. It looks at the two benches. It looks at the captain.]
    Juniper (talk): I think they want to swap.
    & Rook sighs

quest music_1_balloon number=88 price=2 opens=music_2_rose
    scene door evening zoom=1.4 Rook=0,0.4 Maud=-1.3 Juniper=-2.1,0.2 Finch=1.3 Orvina=2.1,0.2
    Rook shows goggles
    [The captain takes off his goggles. Without them he looks about eight.]
    Rook (sad, goggles): It was the duck pond.
    wait 1.2
    Maud (talk): What duck pond?
    & Maud shrugs
    & Juniper nods
    Finch (talk): It was the high mountains. Everybody knows that.
    [Captain Rook has to wipe his goggles for quite a while.]
    Juniper (smile): How high were they?
    & camera attic+1,1 1
    change
    & Juniper cheers
    & Maud cheers
    Rook (joy, telescope): Ten thousand metres!

# ---- Leave the w…. Wish: Ysolde's rose needs water that moves. Turn: the letter forbids it, and only one person may overrule the letter.
day music_2 stars=2 pieces=3

quest music_2_rose number=89 price=1 opens=music_2_hollow
    scene rose Ysolde=0.9,-0.1
    Ysolde squats
    Ysolde (sad, twig): I read to the rose. I praise her. And you just grow.
    show droplet 0.3,0.7
    [Water runs past the thyme's feet. Ysolde looks at the water. She looks at the pot.]
    Ysolde stands
    Ysolde (joy, twig): She's bored!
    Ysolde cheers
    scene rose then=Morning zoom=1.5 Ysolde=0.9,-0.1
    change close=0,0.7
    Ysolde (worry, bud): For the rest of the blue she wants a whole brook.

quest music_2_hollow number=90 price=2 opens=music_2_wheel
    scene door+0.8,0 Orvina=-0.8,0.9 Juniper=-1.9,0.1 Finch=0.4
    Orvina hides
    Juniper (joy): What's down there?
    Orvina (surprise): Everything!
    & throw spoon -0.8,0.9 1.6,0.7
    throw trumpet -0.8,0.9 1.8,0.8
    throw top_hat -0.8,0.9 1.7,1
    change close=1.5,0.6
    Finch shows umbrella
    & Juniper cheers
    Finch (joy): 'Umbrella, A. Finch!' The fourth!
    Orvina appears -0.8,0.7
    Orvina goes -1
    & Orvina sighs
    [Last of all comes Orvina, with cobwebs on her hat. She isn't laughing.]
    Orvina (worry): The brook's down there, too. Behind a door.

quest music_2_wheel number=91 price=1 opens=music_2_letter present=1*BoosterRadar
    scene crank Orvina=0.65,-0.4 Teodor=1.9,-0.4
    change close=0,0.7
    Orvina (talk): May I, Mr Bell?
    Teodor (smile): Good morning.
    & Teodor bows
    sound gate_open
    [She pulls. Deep under the lawn something groans. The fountain catches its breath.]
    Teodor (cross): No!
    Orvina shows lantern
    scene crank then=Later Orvina=0.65,-0.4 Teodor=1.9,-0.4
    Orvina (sad): There's a music box in the wheel.
    & Teodor sighs
    [Nobody asks whose.]

quest music_2_letter number=92 price=1 opens=music_2_posts
    scene door night Orvina=-0.6,0.5 Finch=0.8,0.3
    put lantern_light 0.1,-0.1
    Orvina shows letter
    [In the wet corner the ink is gone, but the pen had pressed hard.]
    Orvina (talk): 'Leave the water alone.'
    camera crank+-0.6,0.2
    Orvina (worry): As long as the door's shut, nobody can fall in.
    Finch (sad): No.
    & move lantern_light crank+0,-0.3 seconds=1.6
    Orvina goes crank+0.65,-0.4
    sound build_cloth
    change
    & Orvina sighs
    [She covers the crank, as one covers a birdcage.]

quest music_2_posts number=93 price=1 opens=music_2_gazebo
    scene gazebo Finch=-1.2,-0.4 Maud=-2.5,0.15 Juniper=0.7,-0.5 Rook=1.5,-0.1
    sound build_hammer
    change
    Finch shows hammer
    [Finch hits one nail after another, all of them crooked.]
    Finch (sad): I held the lamp that night.
    [The hammers stop, one by one.]
    Finch (sad): And then I thanked Odile. We all did. I was the loudest.
    & Finch sighs
    Juniper (worry): But you're supposed to say thank you.
    Finch (sad): She kept looking at her hands.
    throw hammer Maud Finch
    & Maud nods
    [Maud hands him the next nail. It goes in straight.]

quest music_2_gazebo number=94 price=2 opens=music_3_rails
    scene gazebo Orvina=0.7,-0.4 Finch=1.55,-0.1
    finish gazebo
    change
    [Two cups steam on the rail. It is four, even by Vesper's clock.]
    Finch (worry): She is never late.
    sound step_wood_1
    [The cups stop steaming. Then, a long way off: tap. Tap. Tap.]
    Vesper comes -0.8,-0.4
    & Finch bows
    Vesper (worry, cane): I am late. By ten minutes and forty years.
    & Vesper sighs
    [She looks down, into the dark that the brook used to come out of.]
    Orvina (talk): Shall we open it?
    wait 1.4
    Vesper shows gloves
    Vesper (talk): Yes. This time I'll do the holding.
    choose gazebo

# ---- Thursday. Wish: Vesper wants to hear the end of a tune. Turn: everybody gets what they wanted, and the heroine gets a Thursday.
day music_3 stars=2 pieces=3

quest music_3_rails number=95 price=1 opens=music_3_box
    scene lane+3,0 zoom=1.4 Orvina=-1.1 Finch=1.3
    Finch shows hammer
    Finch (sad): One afternoon. And we had forty years.
    change close=0.1,0.7
    Orvina points
    Orvina (surprise): The rain barrel, too?
    & Finch bows
    wait 1.5
    Finch (smile): She's deeper than one thinks.

quest music_3_box number=96 price=2 opens=music_3_water
    scene door evening Finch=1.75 Juniper=-1.3 Maud=-2.1,0.25 Orvina=-0.3,0.9 Vesper=0.4,0.9
    Orvina hides
    Vesper hides
    Finch shows lantern
    [Finch holds the lamp. Out of the dark below the hatch come two voices.]
    Orvina (worry): Nearly got it. You could let go a little.
    Vesper (cross): No.
    sound water_splash
    Orvina appears -0.3,0.6
    Vesper appears 0.45,0.6
    Orvina shows music_box
    [Orvina holds something small and silver. Vesper holds Orvina's wrist, with both hands.]
    scene gazebo evening Orvina=-1.1,-0.4 Vesper=1.1,-0.2
    change close=0,1.2
    Vesper (sad): The key is missing.
    Marmalade comes 0.2,-0.5
    sound key_fly
    & Vesper startles
    throw key Marmalade Vesper
    Orvina (surprise, key): Hello, cat. Hello, key.

quest music_3_water number=97 price=1 opens=music_3_rose present=1*BoosterStamp
    scene gazebo Vesper=0.8,-0.2 Orvina=-0.9,-0.4 Teodor=-1.75,0.15 Finch=1.55,-0.1 Juniper=-1.6,-0.7 Maud=crank+-0.7,-0.4
    [Over at the crank Maud rolls up her sleeves, and waits. Vesper winds up the box.]
    & camera gazebo+0,0.3 1.6 seconds=6
    sound music_box
    show tune 0,1.8
    wait 1.5
    show tune 0.3,2
    wait 1.5
    show tune -0.2,2.2
    wait 2
    camera gazebo 1.7
    Vesper (talk): Now.
    camera crank+-0.9,0 2.5
    Maud cheers
    sound water_wakes
    [The crank turns. Deep under the lawn something begins to hum.]
    Finch (smile): The brook still knows the rest.
    camera bridge+0.8,0.2 1.1 seconds=2
    sound brook_sings
    change
    camera pond 1.1 seconds=2
    camera chapel+0,0.8 1.2 seconds=2.5
    sound bell_chapel
    [The hands leave ten to nine. All the clocks in the valley strike, at once.]
    camera gazebo 1.5
    & Juniper cheers
    & Finch cheers
    Orvina (joy, hips): Mr Bell, what time is it?
    Teodor (joy, watch): Twelve, on the dot.
    Teodor shows alarm
    & Teodor startles
    [He is the last to notice that he has answered.]

quest music_3_rose number=98 price=1 opens=music_3_supper
    scene rose Orvina=-1.7,-0.1 Finch=1.7,-0.6 Maud=2.5,-0.7
    Ysolde rushes 0.85,-0.3
    & Finch startles
    Ysolde (joy, rose): Good morning! She's blue! My name is Ysolde!
    change close=0,0.7
    effect sparkle 0,0.8
    Finch (joy): Even I can see that that's blue.
    Ysolde (worry, rose): Quietly, please. She's only just woken up.
    sound door_shut
    camera cottage
    [Everybody whispers. Maud whispers, too. Two shutters fall off the cottage.]
    & Maud shrugs
    camera rose

quest music_3_supper number=99 price=1 opens=music_3_thursday
    scene meadow evening Maud=-1.2 Juniper=-2,-0.1 Orvina=2,-0.1
    sound bell_chapel
    & Maud squats
    & Juniper squats
    Orvina squats
    Vesper comes 0,0.05
    Vesper sits
    throw loaf Maud Vesper
    Maud (worry, loaf): Nearly?
    wait 1.2
    Vesper (talk, cane): Thicker, please.
    [She eats three. Then she lays her cane in the grass, and sits down beside it.]
    do SetCharacterSkin characterName=Vesper characterSkin=VesperWithoutCane
    lay cane 0.15,-0.6
    Vesper goes 1.05,-0.45
    Vesper squats
    Juniper (surprise): But you don't do grass!
    Vesper (smile): I am inspecting it.
    change close=0,1
    [On the chair sits Litre.]

quest music_3_thursday number=100 price=2
    scene door evening zoom=1.4 Orvina=-0.5,0.2 Juniper=-1.13,0.05 Maud=-1.76,0.3 Ysolde=-2.38,0.1 Finch=1.23,0.1 Teodor=1.85,0.3 Rook=2.47,0.1 Marmalade=0,0.6
    sound bell_chapel
    Vesper comes 0.6,0.2
    Vesper shows cheque
    Vesper (talk, cane): It is Thursday.
    Orvina (worry, hips): Then the answer is no.
    & Finch startles
    Vesper (joy, cane): Thank goodness.
    & Juniper cheers
    throw boat Vesper -2.5,0.3
    put paper_boat -2.5,0.1 size=0.8
    & move paper_boat -3.65,-0.35 seconds=7
    [She folds the cheque into a boat. It sails off with all its noughts.]
    camera mill+0,0.4 1.9 seconds=2
    change
    [Far downstream, in the old mill, somebody lights a lamp.]
    camera door 1.4
    Finch shows letter
    [The last letter is forty years old, without an address, in a child's writing.]
    Finch (sad, letter): 'Dear Odile, come back'
    Juniper (talk): The dot's missing.
    Vesper shows pen
    [Vesper takes out her pen and makes one, small and round.]
    Finch points
    camera mill+0,0.4 1.9
    Finch (smile, letter): And there's the address.
    camera door 1.4
    Juniper (worry): And you? You were only staying until Thursday.
    Orvina shows suitcase
    Orvina (smile, hat): I never said which one.
    & camera door+0,0.3 1.3 seconds=1.2
    & Juniper cheers
    & Maud laughs
    & Ysolde cheers
    & Finch bows
    & Rook waves
    Orvina cheers
    & Teodor cheers
    sound brook_sings
    effect confetti 0,3
    camera door+0,1 1 seconds=3
    comic closing
