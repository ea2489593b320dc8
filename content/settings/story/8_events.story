# With which the village's events begin and end. Whoever plays one opens "CutSceneDialog" with its name. README.md has the words.

# ---- Every day

# The porch's letter boxes, on the first morning.
event letterboxes_begins
    scene door+0.9,-0.3 zoom=1.8 Orvina=-1.45 Finch=1.5,0.45
    put letterboxes 0,0.1 size=0.75
    Finch (smile, letter): One box a day. That's how I'll get my bathtub back.
    sound drawer_open
    throw parcel -0.5,1.1 Orvina
    Orvina (joy): For me? And what's in tomorrow's?
    sound cat_purr
    take letterboxes
    put letterboxes_cat 0,0.1 size=0.75
    [In tomorrow's sits the cat.]
    Finch (worry): That one isn't sorted yet.

# What the last letter box of a week brings to the garden.
event look_mailbox
    camera mailbox 1.9 seconds=1.3
    & effect sparkle mailbox
    do BuildingChangeCustomizeSkinAction buildingName=mailbox skinName=cat
    sound cat_purr
    wait 1.2
    [New in the garden: the cat, asleep on duty.]

event look_signpost
    camera signpost 1.9 seconds=1.3
    & effect sparkle signpost
    do BuildingChangeCustomizeSkinAction buildingName=signpost skinName=pencil
    wait 1.2
    [New in the garden: Juniper's pencil.]

event look_lamps
    camera path_south 1.5 seconds=1.3
    & effect sparkle path_south
    do BuildingChangeCustomizeSkinAction buildingName=lamps skinName=tulip
    wait 1.2
    [New in the garden: a tulip that stays up.]

event look_benches
    camera bench_1 1.5 seconds=1.3
    & effect sparkle bench_1
    do BuildingChangeCustomizeSkinAction buildingName=bench_1 skinName=boat
    do BuildingChangeCustomizeSkinAction buildingName=bench_2 skinName=boat
    wait 1.2
    [New in the garden: half a boat.]

# What only the first place at a booth, the long table or a race brings, and the crown.
event look_ducks
    camera signpost 1.9 seconds=1.3
    & effect sparkle signpost
    do BuildingChangeCustomizeSkinAction buildingName=signpost skinName=ducks
    wait 2.4

event look_small_house
    camera mailbox 1.9 seconds=1.3
    & effect sparkle mailbox
    do BuildingChangeCustomizeSkinAction buildingName=mailbox skinName=house
    wait 2.4

event look_moon
    camera path_south 1.5 seconds=1.3
    & effect sparkle path_south
    do BuildingChangeCustomizeSkinAction buildingName=lamps skinName=moon
    wait 2.4

event look_lake
    camera chapel 1.5 seconds=1.3
    & effect sparkle chapel
    do BuildingChangeCustomizeSkinAction buildingName=glass skinName=lake
    wait 2.4

event look_among_roses
    camera bench_1 1.5 seconds=1.3
    & effect sparkle bench_1
    do BuildingChangeCustomizeSkinAction buildingName=bench_1 skinName=roses
    do BuildingChangeCustomizeSkinAction buildingName=bench_2 skinName=roses
    wait 2.4

event look_carousel
    camera gazebo 1.4 seconds=1.3
    & effect sparkle gazebo
    do BuildingChangeCustomizeSkinAction buildingName=gazebo skinName=music
    wait 2.4

# The first is what the alpaca's last row brings.
event look_checks
    camera tea_table 1.7 seconds=1.3
    & effect sparkle tea_table
    do BuildingChangeCustomizeSkinAction buildingName=cloth skinName=checks
    wait 2.4

event look_jars
    camera meadow+0,1.6 1.4 seconds=1.3
    & effect sparkle meadow+0,1.6
    do BuildingChangeCustomizeSkinAction buildingName=lanterns skinName=jar
    wait 2.4

# What comes on sale after the story, one look every few weeks (settings/NewLooks.json). Afterwards it is tried on.
event look_bridge_umbrellas
    scene bridge Orvina=-1.2 Finch=1.3,-0.3
    Finch (worry): Forty-one umbrellas, left on the train. Not one has an address.
    Orvina (joy): They have now. The bridge.

event look_fountain_tea
    scene plaza Orvina=-1.2 Vesper=1.2
    Vesper (cross): Water at all hours, and never any tea. I call that careless.
    Orvina (smile): One lump or two?

event look_cottage_hat
    scene cottage Orvina=-1.3 Maud=1.2
    Maud (worry): The chimney's been sneezing since Sunday! That house needs a hat!
    Orvina (surprise): What size does it take?

event look_fountain_whale
    scene plaza Orvina=-1.2 Rook=1.2
    Rook (talk): I once knew a whale who was afraid of the sea. He's still looking for something smaller.
    Orvina (smile): Has he seen our fountain?

event look_greenhouse_jars
    scene greenhouse Orvina=-1.3,-0.5 Ysolde=1.3,-0.5
    Ysolde (talk): Jam gets through any winter. The ferns would like to know how.
    Orvina (talk): In a jar. With the lid on.

event look_gazebo_globe
    scene gazebo Orvina=-0.9,-0.4 Teodor=1.1,-0.2
    Teodor (smile): Real snow is never on time. So I've made some that is.
    Orvina (surprise): And if somebody shakes it?

event look_house_novel
    scene door+0.9,-0.3 Orvina=-1.45 Juniper=1.25
    Juniper (talk): If your house was a book, I could read what's in the attic.
    Orvina (smile): One more page. Then it's bedtime.

event look_house_gingerbread
    scene door+0.9,-0.3 Orvina=-1.45 Maud=1.25
    Maud (joy): I had a little dough left over!
    Orvina (surprise): How little?
    [She's already measuring the roof.]

# The notice-board's first card. The frog sits on her hat from the start; who looks sees him before she does.
event notices_begins
    scene lane+2.6,0.1 zoom=1.5 Orvina=-1.15 Juniper=1.25
    put notice_board 0.05,0.3 size=0.9
    put frog Orvina up=2.35 size=0.6
    Juniper (cross): Nobody ever reads to the end. So now you get something for it.
    Orvina (talk): 'Lost: one frog. Green, wet…'
    Juniper (worry): Right to the end!
    [At the very bottom it says: 'He's sitting on your hat.']
    take frog
    throw frog Orvina+0,2 Juniper
    Juniper (joy, frog): There he is! And this is for reading.
    throw helper Juniper Orvina

# The first wish is pinned on.
event wishes_begins
    scene door+1.2,-0.1 zoom=1.7 Maud=-1.5 Orvina=-0.55,0.15 Teodor=1.5,0.25
    put wish_board 0.6,0.35 size=0.75
    Maud (joy): Whoever wants something pins it up! You keep finding things anyway!
    throw notes Teodor 0.6,1.5
    take wish_board
    put wish_board_first 0.6,0.35 size=0.75
    [On the first note it says: 'A good morning. T. Bell.']
    Orvina (smile, hat): Good morning, Mr Bell!
    Teodor (surprise): How did you know?
    throw parcel Teodor Orvina
    Maud (joy): That's one! Blink, and there are more!

# Three stalls before the gate.
event stalls_begins
    scene lane+0,0.2 zoom=1.15 Juniper=-3.05,0.55 Rook=0.25,0.55 Teodor=3.55,0.55
    put stall_juniper -3.3,0.2 size=1.12
    put stall_rook 0,0.2 size=1.12
    put stall_teodor 3.3,0.2 size=1.12
    Juniper (joy): Lemonade! For when you're tired! I've been testing it since Tuesday!
    Teodor (talk): Torches, magnets, clocks. All repaired. Most of them weren't broken.
    Orvina comes -1.65,-0.2
    Orvina (talk, point): And what do you sell, Captain?
    Rook (talk): Nothing that you couldn't win in a room yourself.
    Orvina (surprise, hips): Then why have a stall?
    Rook (joy): People stand still at a stall! So: nine thousand metres…

# The cat saves. It has no lines, it looks.
event savings_begins
    scene door+0.4,-0.2 zoom=1.7 Orvina=-1.4 Juniper=1.4,0.35 Marmalade=0.2,-0.05
    sound CoinsAdd
    Orvina shows coins
    Orvina (joy): So many coins, out of a single room!
    & throw coins -0.7,0.2 Marmalade
    sound CoinAdd2
    throw coins -0.9,0.1 Marmalade
    [Just as many roll over to the cat. It clinks.]
    Juniper (surprise): She's saving up! What for?
    Marmalade faces Juniper
    Juniper shows frog
    [The cat looks at the jar with the frog. For quite a while.]
    Juniper (worry, frog): He's not for sale!
    [On the cat's collar it says: 'Stroking is free. Opening isn't.']

event savings_begins_2
    scene door+0.4,-0.2 zoom=1.7 Orvina=-1.4 Juniper=1.4,0.35 Marmalade=0.2,-0.05
    Juniper (talk): She's saving again! What did she buy last time?
    Marmalade sits
    & show sun 0.2,1.5
    [The cat is lying in a patch of sun. It's paid for.]
    sound CoinsAdd
    & throw coins -0.7,0.2 Marmalade
    Orvina (smile): Then this must be for the one next to it.

event savings_begins_3
    scene door+0.4,-0.2 zoom=1.7 Orvina=-1.4 Vesper=1.4,0.35 Marmalade=0.2,-0.05
    sound CoinsAdd
    throw coins -0.7,0.2 Marmalade
    Vesper (talk, cane): A cat with savings. I have known worse bankers.
    Orvina (talk): Does she pay any interest?
    sound cat_purr
    [The cat purrs. For about three seconds.]
    Vesper (smile): More than mine does.

event savings_begins_4
    scene door+0.4,-0.2 zoom=1.7 Orvina=-1.4 Rook=1.4,0.35 Marmalade=0.2,-0.05
    sound CoinsAdd
    throw coins -0.7,0.2 Marmalade
    Rook (joy): Lend me three coins, dear cat! You'll get back ten!
    & Marmalade sits
    [The cat closes its eyes.]
    Rook (worry): Is she thinking about it?
    Orvina (smile): No. She's heard your stories.

event savings_ends
    scene door+0.4,-0.2 zoom=1.7 Orvina=-1.4 Juniper=1.4,0.35
    Marmalade comes 0.2,-0.05
    [The cat comes by. It doesn't clink any more.]
    Juniper (surprise): She's spent everything! What on?
    Marmalade sits
    & show sun 0.2,1.5
    [The cat lies down in a patch of sun. The label says: 'Sold.']

event savings_ends_2
    scene door+0.4,-0.2 zoom=1.7 Orvina=-1.4 Finch=1.4,0.1 Marmalade=0.2,-0.05
    & Marmalade sits
    Finch (talk, letter): A receipt for the cat: 'One doorstep, warm.'
    Orvina (surprise): But she's always slept there.
    Finch (smile): Until now she was only visiting.

event savings_ends_3
    scene door+0.4,-0.2 zoom=1.7 Orvina=-1.4 Vesper=1.4,0.35 Marmalade=0.2,-0.05
    & Marmalade sits
    Vesper (talk, cane): The bank is closed. I had wished to pay something in.
    [The bank yawns. It takes its time.]
    Orvina (smile): She'll open again when she feels like it.
    Vesper (smile): Just like mine.

event savings_ends_4
    scene door+0.4,-0.2 zoom=1.7 Orvina=-1.4 Maud=1.4,0.1 Marmalade=0.2,-0.05
    Maud (joy): The cat has bought a fish! A whole one! She even left a tip!
    Orvina (surprise): How much?
    Maud (joy): The tail!
    & Marmalade sits
    sound cat_purr

# ---- Neighbours

# Teams.
event teams_begins
    scene lane+-2.6,0.1 zoom=1.5 Orvina=-0.9 Maud=0.5
    Orvina squats
    Orvina (sad): Not one more drawer. I've run out of me.
    Maud (cross): No wonder! You're sitting there on your own!
    & Juniper rushes -2,0.1
    Finch comes 1.6,-0.1
    throw bun Finch Orvina
    Finch (smile): Half my bun. Next time I'll be the one who's out of breath.
    Orvina stands
    effect sparkle Orvina
    Orvina cheers
    Juniper (joy): Now we're a team! We need a name! And a flag!
    show bun 0,2.2
    [After a long debate, the flag shows half a bun.]

# A friend's first letter.
event friends_begins
    scene postbox zoom=1.7 Orvina=-1.1
    Finch comes 0.9,0.25
    Finch (surprise, letter): From a friend of yours. It's been kicking since the bridge.
    sound CollectEnergy
    throw energy Finch Orvina
    Orvina cheers
    Orvina (joy, point): Energy! I could run up the whole hill!
    Finch (smile): Would you take the reply along, then?
    throw letter Orvina Finch
    Orvina (smile): I've put some in for the way.
    & Finch flees east_fork
    wait 0.5
    [The letter sets off. Finch holds on tight.]

# The village fair, the first time. It suits every booth.
event fair_begins
    scene plaza+0.6,0 zoom=1.45 Orvina=-1.85,-0.1 Juniper=-0.3,-0.15 Vesper=1.15,-0.05
    put booth_finds -3.9,0.25 size=0.5
    put booth_crown 4.4,0.3 size=0.5
    Orvina (smile): A fair! I'll just have a look.
    throw gloves -3.2,-0.1 Orvina
    Juniper (joy): Third place!
    Orvina (surprise): At what?
    Juniper (talk): Depends whose booth is open. Just do what you always do!
    Vesper (talk, cane): I am only having a look, too. Second place.
    Marmalade comes -1.05,-0.35
    Marmalade shows spoon
    [First place walks past, orange, a spoon in its mouth.]
    Marmalade leaves

# ---- Outings

event clinic_begins
    scene door+0.1,-0.4 zoom=1.7 Teodor=-0.6,0.1 Juniper=1.05,0.1
    put stool 0.25,0 size=0.85
    put rabbit_ill 0.25,-0.02 up=0.27 size=0.5
    Juniper (worry): His ear's gone. Now he only half listens.
    Orvina comes -1.6,0.5
    Orvina shows ear
    Orvina (surprise): That's an ear? In the library it was a bookmark.
    throw ear Orvina 0.25,0.9
    take rabbit_ill
    put rabbit_well 0.25,-0.02 up=0.27 size=0.5
    effect sparkle 0.25,0.7
    Teodor (joy, watch): Cured! Next, please!
    Rook comes 1.75,0.55
    Rook shows toy_penguin
    Rook (worry): He's often poorly. He belongs to a friend.
    Teodor (smile): They all do.

event clinic_begins_2
    scene door+0.1,-0.4 zoom=1.7 Teodor=-0.6,0.1 Orvina=-1.6,0.5
    put stool 0.25,0 size=0.85
    put rabbit_well 0.25,-0.02 up=0.27 size=0.5
    Teodor (talk, watch): The rabbit has been well for weeks. He comes for the waiting room.
    Juniper rushes 1.05,0.1
    Juniper shows teddy
    Juniper (worry): The bear's lost a button! He's being very brave!
    Orvina (smile): I'll find it. Buttons never get far.
    move rabbit_well 0.05,-0.02 seconds=0.6
    [The rabbit moves up a little.]

event clinic_begins_3
    scene door+0.1,-0.4 zoom=1.7 Teodor=-0.6,0.1 Orvina=-1.6,0.5
    put stool 0.25,0 size=0.85
    Vesper comes 1.05,0.1
    Vesper shows elephant
    Vesper (cross): This elephant is not mine. I am merely accompanying him.
    Teodor (talk): And what is the matter with him?
    Vesper (worry): When he is hugged, he no longer squeaks. So I am told.
    Orvina (smile): Then I'll look for his squeak.
    & Vesper leaves
    [She waits outside. With a blanket and two cups.]

event clinic_begins_4
    scene door+0.1,-0.4 zoom=1.7 Teodor=-0.6,0.1 Orvina=-1.6,0.5 Rook=1.75,0.55
    put stool 0.25,0 size=0.85
    Maud rushes 1,0.1
    Maud shows cookie
    Maud (worry): Emergency! Somebody's bitten him!
    Teodor (surprise): That is a biscuit.
    Maud (cross): That's a patient! He's just got raisins!
    Orvina (talk): Who would do such a thing?
    & Rook gazes
    [Everybody looks at the captain. The captain looks at a cloud.]

# Whatever was cured by then: nobody sees under a blanket.
event clinic_ends
    scene door+0.1,-0.4 evening zoom=1.7 Teodor=-0.6,0.1 Orvina=-1.6,0.5
    put stool 0.25,0 size=0.85
    put penguin 0.25,-0.02 up=0.27 size=0.5
    Rook comes 1.1
    Rook (worry): I've come for the penguin. My friend can't sleep.
    take penguin
    throw penguin_asleep 0.25,0.7 Rook
    Teodor (talk): A warm bed, and a story every evening.
    Rook (talk): For the penguin or for my friend?
    Teodor (smile): Yes.
    Rook leaves
    [Under the captain's coat a flipper waves.]

event clinic_ends_2
    scene door+0.1,-0.4 evening zoom=1.7 Teodor=-0.6,0.1 Orvina=-1.6,0.5
    put stool 0.25,0 size=0.85
    put rabbit_well 0.25,-0.02 up=0.27 size=0.5
    Teodor (talk, watch): Good night, rabbit. Good night, bear. Good night, penguin.
    Orvina (smile): Do you say it to each of them?
    Teodor (smile): Only once. Then they say it to each other.
    night
    [It takes until midnight.]

event clinic_ends_3
    scene door+0.1,-0.4 evening zoom=1.7 Teodor=-0.6,0.1 Orvina=-1.6,0.5
    put stool 0.25,0 size=0.85
    put rabbit_well 0.25,-0.02 up=0.27 size=0.5
    Juniper comes 1.05,0.1
    Juniper (talk): I've come for the rabbit. What does he have to take?
    Teodor (talk, watch): Two hugs a day. One in the morning, one at night.
    Juniper (worry): And if I need one in between?
    Teodor (smile): He'll know what to do.
    & effect sparkle 0.25,0.7
    Juniper cheers

event clinic_ends_4
    scene door+0.1,-0.4 evening zoom=1.7 Teodor=-0.3,0.1 Orvina=-1.5,0.3
    put stool 0.6,0 size=0.85
    Orvina shows letter
    Orvina (joy): A thank-you letter from the patients! All paw prints.
    Teodor (surprise): What does it say?
    Orvina (talk): That the soup was delicious.
    Teodor (worry): We never had any soup.
    Maud comes 1.5,0.1
    [Maud is looking for a pot. It was full this morning.]

# A carousel of those who may go home.
event look_gazebo
    camera gazebo 1.4 seconds=1.3
    & effect sparkle gazebo
    do BuildingChangeCustomizeSkinAction buildingName=gazebo skinName=carousel
    wait 2.4

event sunflower_begins
    scene door+0.6,-0.3 zoom=1.5 Ysolde=-0.5 Orvina=-1.6
    put sunflower_shut 0.3,0.3 size=0.62
    Ysolde squats
    Ysolde (smile): You can grow now, darling. Nobody's looking.
    put village 2.1,0.5
    [The whole village is looking.]
    Orvina (talk): Tell her I've finished a whole room today. Down to the last spoon.
    sound appear_plants
    take sunflower_shut
    put sunflower_leaf 0.3,0.3 size=0.62
    effect sparkle 0.5,0.9
    Ysolde (joy): A leaf! You do like good news!

event sunflower_begins_2
    scene door+0.6,-0.3 zoom=1.5 Ysolde=-0.5 Orvina=-1.6
    put sunflower_shut 0.3,0.3 size=0.62
    Ysolde (talk): This is the youngest. She wants to be taller than he is.
    Orvina (surprise): Than who is?
    Ysolde (smile): The chimney.
    sound appear_plants
    take sunflower_shut
    put sunflower_leaf 0.3,0.3 size=0.62
    effect sparkle 0.5,0.9
    [Nobody has told the chimney yet.]

event sunflower_begins_3
    scene door+0.6,-0.3 zoom=1.5 Ysolde=-0.5 Orvina=-1.6
    put sunflower_shut 0.3,0.3 size=0.62
    Rook comes 1.4,0.1
    Rook (joy): I once climbed a sunflower for three days!
    Orvina (talk): And what was at the top?
    Rook (talk): A bee. She asked if I had an appointment.
    sound appear_plants
    take sunflower_shut
    put sunflower_leaf 0.3,0.3 size=0.62
    effect sparkle 0.5,0.9
    [The sunflower puts out a leaf. She'd like to meet that bee.]

event sunflower_begins_4
    scene door+0.6,-0.3 zoom=1.5 Ysolde=-0.5 Orvina=-1.6
    put sunflower_shut 0.3,0.3 size=0.62
    Teodor comes 1.4,0.1
    Teodor shows ruler
    Ysolde (worry): Please don't measure her while she's looking.
    Teodor (smile): Then I shall close my eyes. Four!
    Orvina (surprise): Four what?
    Teodor (worry): For that I would have to look.
    sound appear_plants
    take sunflower_shut
    put sunflower_leaf 0.3,0.3 size=0.62
    effect sparkle 0.5,0.9

# She has grown past the gutter.
event sunflower_ends
    scene door+0.6,-0.3 evening zoom=1.3 Teodor=-0.4,0.1 Ysolde=1.15,0.45 Orvina=-1.5
    put sunflower_tall 0.3,0.35 size=0.62
    put village 2.75,0.5
    Teodor shows ruler
    Teodor (worry): My ruler stops down here.
    & Orvina gazes
    & Teodor gazes
    camera door+0.6,1 1.5
    wait 0.8
    [The whole village looks up. The sunflower looks in at Orvina's window.]
    Orvina (surprise, hips): What does she want in my room?
    Ysolde (smile): To hear how it goes on.
    night
    Orvina (smile): Then I'll leave the window open.

event sunflower_ends_2
    scene door+0.6,-0.3 evening zoom=1.3 Ysolde=1.15,0.45 Orvina=-1.5
    put sunflower_tall 0.3,0.35 size=0.62
    Finch comes -0.4,0.1
    Finch (worry, letter): A letter for the sunflower. Top floor.
    Orvina (surprise): Who writes to her?
    Ysolde (smile): The one behind the hill. Since today they can see each other.
    & Finch gazes
    camera door+0.6,1 1.5
    [The letter says: 'So that's you!']

event sunflower_ends_3
    scene door+0.6,-0.3 evening zoom=1.3 Ysolde=1.15,0.45 Juniper=-0.4,0.1 Orvina=-1.5
    put sunflower_tall 0.3,0.35 size=0.62
    & Juniper gazes
    Juniper (joy): I asked her if she can see the sea from up there. She nodded!
    Orvina (smile): That was the wind.
    camera door+0.6,1 1.5
    wait 0.6
    [The sunflower nods again. There isn't any wind.]

event sunflower_ends_4
    scene door+0.6,-0.3 evening zoom=1.3 Ysolde=1.15,0.45 Orvina=-1.5
    put sunflower_tall 0.3,0.35 size=0.62
    Ysolde (worry): All day she looks at the sun. What is she to do at night?
    night
    [The sunflower turns round. In Orvina's window the lamp is on.]
    Orvina (surprise): Do I have to leave it on now?
    Ysolde (smile): Only until she's asleep.

# She hasn't come so far, but has grown.
event sunflower_rests
    scene door+0.6,-0.3 evening zoom=1.5 Ysolde=-0.5 Orvina=-1.6
    put sunflower_leaf 0.3,0.3 size=0.95
    Orvina (talk): The measuring is over. Has she won?
    Ysolde (smile): She only wanted to see over the hedge.
    & Ysolde waves
    [The sunflower looks over the hedge. Somebody waves back.]
    Ysolde (joy): Next time she's bringing her sisters.

event sunflower_rests_2
    scene door+0.6,-0.3 evening zoom=1.5 Ysolde=-0.5 Orvina=-1.6
    put sunflower_leaf 0.3,0.3 size=0.95
    Orvina (talk): The captain's sunflower was taller.
    Ysolde (smile): That was three sunflowers and some string.
    & show ladybird 0.5,1.5
    [Ours has got a ladybird. She wouldn't swap.]

event sunflower_rests_3
    scene door+0.6,-0.3 evening zoom=1.5 Ysolde=-0.5 Orvina=-1.6
    put sunflower_leaf 0.3,0.3 size=0.95
    put cat_cushion 0.75,0.05 size=0.5
    Orvina (talk): Since Tuesday she hasn't grown at all.
    Ysolde (talk): She can't. Look who's lying on her feet.
    sound cat_purr
    [The cat is asleep. So one keeps still.]

event sunflower_rests_4
    scene door+0.6,-0.3 evening zoom=1.5 Teodor=1.4,0.1 Ysolde=-0.5 Orvina=-1.6
    put sunflower_leaf 0.3,0.3 size=0.95
    Teodor shows ruler
    Teodor (worry): By one ruler she has grown. By the other, I have shrunk.
    Ysolde (smile): Believe the first one.
    [She's exactly as tall as she wanted to be.]

# One of her children in each bed.
event look_flowers
    camera bed 1.6 seconds=1.3
    & effect sparkle bed
    do BuildingChangeCustomizeSkinAction buildingName=flowers skinName=sunflowers
    wait 2.4

# What "An event" in content/README.md describes. The valley's calendar doesn't have it.
event lanterns_begin
    scene lane+1.2,0 evening zoom=1.5 Juniper=-1 Orvina=1
    Juniper shows lantern
    Juniper (joy): Tonight we walk round the valley. Everybody brings a light.
    Orvina (smile): Mine goes out when I laugh.
    Juniper (talk): Then we'll walk behind you.

event lanterns_end
    scene lane+1.2,0 night zoom=1.5 Juniper=-1 Orvina=1
    put lantern_light 0,0.5
    Juniper (surprise): Forty lanterns, and one moth who thinks it's all for her.
    Orvina (smile): Let her.

# ---- Boards

event pond_begins
    scene pond+0.6,-0.6 zoom=1.45 Rook=-1.4,0.8 Juniper=-0.4,0.85
    put wooden_duck -2,-1 size=0.55
    put log 1.5,-0.9 size=0.55
    Rook (joy, telescope): Ready to sail! All she needs is somebody to tell her how far.
    Orvina comes 0.35,1.2
    Orvina shows ticket
    Orvina (talk): 'Good for one throw.' It was in the attic, in a shoe.
    & throw die_four Orvina -0.1,0.1
    throw die_duck Orvina 0.8,0.2
    & show die_four -0.1,0.1
    show die_duck 0.8,0.2
    [One die says four. The other says duck.]
    Juniper (surprise): Is 'duck' a number?
    Rook (talk): At sea it is.
    sound water_splash
    move wooden_duck 1.1,-0.95 seconds=2
    throw parcel 1.5,-0.6 Orvina

event pond_begins_2
    scene pond+0.6,-0.6 zoom=1.45 Rook=-1.4,0.8 Juniper=-0.4,0.85 Orvina=0.4,1.35
    put wooden_duck -2,-1 size=0.55
    put log 1.5,-0.9 size=0.55
    Juniper (joy): She's had swimming lessons since last time!
    Rook (surprise, goggles): She's made of wood.
    Juniper (talk): That's why she was top of the class.
    & throw die_four Orvina -0.1,0.1
    sound water_splash
    move wooden_duck 1.1,-0.95 seconds=2

event pond_begins_3
    scene pond+0.6,-0.6 zoom=1.45 Rook=-1.4,0.8 Juniper=-0.4,0.85 Orvina=0.4,1.35
    put wooden_duck -1.45,-1 size=0.55
    put duck -2.1,-0.9 size=0.55
    [A real duck has joined the queue at the start.]
    Juniper (surprise): Is she allowed to?
    Rook (talk, telescope): Has she got a ticket?
    & show ticket -1.9,0.3
    [The duck has got a ticket.]

event pond_begins_4
    scene pond+0.6,-0.6 zoom=1.45 Rook=-1.4,0.8 Juniper=-0.4,0.85 Orvina=0.4,1.35
    put wooden_duck -2,-1 size=0.55
    put log 1.5,-0.9 size=0.55
    Rook (talk, telescope): Compass, anchor, soup. We are ready!
    Orvina (surprise): But you can see the other side from here.
    Rook (joy): Exactly! And do you see any soup there?
    & throw die_four Orvina -0.1,0.1
    sound water_splash
    move wooden_duck 1.1,-0.95 seconds=2

event ice_begins
    scene pond+0.4,-0.6 zoom=1.45 Rook=-0.3,0.8 Juniper=-1.5,0.85 Orvina=0.8,1.35
    lay pond_frozen pond+0,-1.3 size=0.768
    put ice_duck -1.8,-0.95 size=0.55
    Rook (joy, goggles): Frozen! From shore to shore!
    Juniper (surprise): How did you do that?
    Rook (talk): I looked at it coldly.
    Rook runs 0.75,-0.35
    sound whoosh
    Rook squats
    [He takes one step. The step goes on without him.]
    Rook (worry): From here on the dice will do the walking.
    & throw die_four Rook -0.6,-0.4
    move ice_duck 0.9,-1 seconds=1.6

event ice_begins_2
    scene pond+0.4,-0.6 zoom=1.45 Rook=-0.3,0.8 Juniper=-1.5,0.85 Orvina=0.8,1.35
    lay pond_frozen pond+0,-1.3 size=0.768
    put duck 1.6,-0.95 size=0.55
    put ice_duck -1.8,-0.95 size=0.55
    Juniper (worry): The ducks are standing on the pond. They don't understand it.
    Rook (joy, goggles): I'll explain it to them!
    sound whoosh
    Rook runs 0.75,-0.35
    [He slides past, explaining.]
    move ice_duck 0.9,-1 seconds=1.6

event ice_begins_3
    scene pond+0.4,-0.6 zoom=1.45 Rook=-0.3,0.8 Juniper=-1.5,0.85 Orvina=0.8,1.35
    lay pond_frozen pond+0,-1.3 size=0.768
    put ice_duck -1.8,-0.95 size=0.55
    Juniper (talk): How thick is the ice?
    Rook (joy, goggles): As thick as my stories!
    Juniper (worry): Then I'd rather let the dice go first.
    & throw die_four Juniper -0.6,-0.4
    move ice_duck 0.9,-1 seconds=1.6

event ice_begins_4
    scene pond+0.4,-0.6 zoom=1.45 Rook=-0.3,0.8 Juniper=-1.5,0.85 Orvina=0.8,1.35
    lay pond_frozen pond+0,-1.3 size=0.768
    put ice_duck -1.8,-0.95 size=0.55
    Rook (talk, goggles): I shall cross the ice without a sound.
    Rook goes 0.75,-0.35
    Rook squats
    sound HO_locked_tap
    [Bump.]
    Juniper (talk): That was a sound.
    move ice_duck 0.9,-1 seconds=1.6

event alpaca_begins
    scene door+0.5,-0.3 zoom=1.7 Finch=-0.45 Orvina=-1.5
    put alpaca 0.7,-0.05 size=0.78
    Finch (worry, letter): There was an address on her. She's eaten it.
    Orvina (smile, hat): Then she's come to the right place.
    [Finch pulls. The alpaca enjoys the view.]
    Orvina shows hay
    Orvina (talk): This was in the parlour, in the sofa.
    throw hay Orvina 2,0.3
    move alpaca 1.8,-0.05 seconds=1.3
    & Finch goes 0.45,-0.1
    Finch (joy): She's doing my round! Without me!
    put knitted -0.75,0.55 size=0.45
    [On the first doorstep stands a tiny one, knitted, in a postman's cap. Nobody did it.]

event alpaca_begins_2
    scene door+0.5,-0.3 zoom=1.7 Finch=-0.45 Orvina=-1.5
    put alpaca 0.7,-0.05 size=0.78
    Finch (surprise, letter): She's back! Express, and paid for!
    Orvina (talk): Who paid?
    [The alpaca looks into the distance and chews. That was the receipt.]
    Orvina shows hay
    throw hay Orvina 2,0.3
    move alpaca 1.8,-0.05 seconds=1.3

event alpaca_begins_3
    scene door+0.5,-0.3 zoom=1.7 Finch=-0.45 Orvina=-1.5
    put alpaca 0.7,-0.05 size=0.78
    Finch (talk, letter): Everybody wants their post from her now. I'm allowed to come along.
    Orvina (worry): Doesn't that hurt a little?
    Finch (smile): She carries the bag.
    throw hay Orvina 2,0.3
    move alpaca 1.8,-0.05 seconds=1.3
    & Finch goes 0.45,-0.1

event alpaca_begins_4
    scene door+0.5,-0.3 zoom=1.7 Juniper=-0.45 Orvina=-1.5
    put alpaca 0.7,-0.05 size=0.78
    put knitted -0.95,0.55 size=0.45
    Juniper (talk): Somebody knits these at night. I've got a clue. It's made of wool.
    Vesper comes 1.7,0.1
    Vesper (cross): Nonsense. Who would do that?
    [The clue goes round the corner, up the hill and into her handbag.]

event roofs_begins
    scene door+0.3,-0.4 night zoom=1.65 Juniper=-1.1 Orvina=-2,0.55 Marmalade=-0.3
    Juniper (talk): Shh! She's going where she goes.
    Marmalade goes 0.4,0
    Marmalade sits
    [After three steps the cat sits down. It doesn't do dark.]
    Orvina shows fireflies
    Orvina (talk): These were sitting on my list. On the word 'ladder'.
    throw fireflies Orvina 1.2,0.9
    put fireflies_light 1.2,0.4 up=0.7 size=0.7
    Marmalade runs 1.1,0.3
    put fireflies_light 1.1,0.4 up=3.2 size=0.7
    Marmalade hides
    camera door+1.1,2.2 2.1
    put marmalade_light 1,0.4 up=3.2 size=0.55
    [From the roof the cat looks down, as if the two of them were late.]

event roofs_begins_2
    scene door+0.3,-0.4 night zoom=1.65 Juniper=-1.1 Orvina=-2,0.55 Marmalade=0.4,0
    Marmalade sits
    Juniper (joy): Look! Tonight she's waiting for us!
    sound cat_meow
    [The cat yawns. Politely, but for a long time.]
    Orvina shows fireflies
    Orvina (smile): We've brought some light.
    throw fireflies Orvina 1.2,0.9
    put fireflies_light 1.2,0.4 up=0.7 size=0.7
    Marmalade runs 1.1,0.3
    Marmalade hides

event roofs_begins_3
    scene door+0.3,-0.4 night zoom=1.65 Juniper=-1.1 Orvina=-2,0.55 Marmalade=0.4,0
    Juniper (joy): This time I've got a rope, a plan and a sandwich!
    throw sandwich Juniper Marmalade
    [The cat takes the sandwich.]
    Marmalade runs 1.1,0.3
    put marmalade_light 1,0.4 up=3.2 size=0.55
    Marmalade hides
    Orvina (smile): Now we follow the crumbs.

event roofs_begins_4
    scene door+0.3,-0.4 night zoom=1.65 Teodor=-1.1 Orvina=-2,0.55
    Teodor (talk, watch): At ten past three she walks along my gutter. Every night.
    Orvina (surprise): So exactly?
    Teodor (smile): I set the clocks by her.
    Marmalade comes 0.4,0
    [Tonight she's early. In the whole valley it's ten past three.]

# The white spot on the map.
event roofs_ends
    scene lane+2.6,0.1 zoom=1.5 then=Morning Juniper=-1.2 Orvina=1.3
    put map_white 0.1,0.25 size=1
    Juniper (sad): All those roofs, and I still don't know where she goes.
    Marmalade comes 0.1,0.05
    Marmalade sits
    [The cat walks across the map and sits down. Right on the white spot.]
    Juniper (surprise): Oh. There.
    Orvina (smile): Just draw round her.

event roofs_ends_2
    scene lane+2.6,0.1 zoom=1.5 then=Morning Juniper=-1.2 Orvina=1.3
    put map_white 0.1,0.25 size=1
    Juniper (joy): I've drawn in all her ways! It looks like a ball of wool.
    Marmalade comes 0.1,0.05
    Marmalade sits
    [The cat looks at the map. It thinks so, too.]
    Juniper (worry): Not with your claws!

event roofs_ends_3
    scene lane+2.6,0.1 zoom=1.5 then=Morning Juniper=-1.2 Orvina=1.3
    put map_white 0.1,0.25 size=1
    Juniper (talk): There's a warm chimney up there. There's always somebody sitting at it.
    Orvina (surprise): Who?
    Juniper (talk): The cat, the owl and Miss Crane.
    Vesper comes -2.3,0.1
    Vesper (cross, cane): I was inspecting the tiles.

event roofs_ends_4
    scene lane+2.6,0.1 zoom=1.5 then=Morning Juniper=-1.2 Orvina=1.3
    put map_white 0.1,0.25 size=1
    Juniper (talk): A cross is where she sleeps.
    Orvina (surprise): But there are crosses everywhere.
    Juniper (talk): She gets tired on the way.
    Marmalade comes 0.1,0.05
    Marmalade sits
    sound cat_purr
    [One more cross.]

# ---- Pim and the secret places. In the garden:

people Pim

event pim_begins
    scene door+0.6,-0.2 zoom=1.7 Finch=-0.1 Orvina=-1.4
    put rucksack 0.95,0
    Finch (smile): I've got company for the holidays.
    Orvina (surprise): A rucksack?
    take rucksack
    Pim appears 0.95
    Pim (worry, list): Ducks, the dark, wobbly things. Is there any of that here?
    Juniper rushes 2,0.35
    Juniper (joy): All of it! I know the five best places!
    Pim (worry): You first. If you manage a room, I'll manage the ducks.
    & Juniper leaves
    Pim leaves

event pim_begins_2
    scene door+0.6,-0.2 zoom=1.7 Finch=-0.1 Orvina=-1.4 Pim=0.95
    Pim (joy): I'm back! My list has got shorter!
    Orvina (smile): What's still on it?
    Pim (worry, list): Geese. And what's behind the geese.
    Finch (smile): It goes on overleaf.
    & Pim leaves

event pim_begins_3
    scene door+0.6,-0.2 zoom=1.7 Finch=-0.1 Orvina=-1.4 Pim=0.95
    Finch (smile): This time he's brought somebody.
    Pim shows teddy
    Pim (talk): This is the bear. He's the one who's scared. I only say it for him.
    Orvina (talk): And what is he scared of?
    Pim (worry): Ducks. But he didn't tell you that.
    & Pim leaves

event pim_begins_4
    scene door+0.6,-0.2 zoom=1.7 Finch=-0.1 Orvina=-1.4 Pim=0.95
    Finch (talk, letter): All winter he's had post from the ducks. It was always wet.
    Pim (joy): They write: 'Quack!'
    Orvina (surprise): And what does it mean?
    Pim (worry): 'Come soon.' Or 'quack'.
    & Pim leaves

# When he has got his prize and is back in the garden.
event pim_ends
    scene door zoom=1.7 Orvina=-1.5,-0.2 Finch=-0.5,-0.2 Juniper=0.55,-0.2 Pim=1.5,-0.2
    Juniper shows map
    Juniper (joy): Now he's on the map! As its second discoverer!
    Finch shows glasses
    Finch (worry): I can see a crumb.
    Pim (smile): That's me.
    throw pen Juniper Pim
    show map_signed 0,1.9
    [He takes the pen once more. This time he needs the whole lake.]
    Pim (joy): The dark can read it, too, if it likes.
    & Juniper leaves
    Pim leaves

event pim_ends_2
    scene door zoom=1.7 Orvina=-1.5,-0.2 Finch=-0.5,-0.2 Juniper=0.55,-0.2 Pim=1.5,-0.2
    Pim (joy): I've crossed out everything! The list is empty!
    Juniper (surprise): And what will you do with it now?
    put paper_boat 1.05,0.05 size=0.5
    [He folds a boat out of it. The ducks are already waiting.]
    & Juniper leaves
    Pim leaves

event pim_ends_3
    scene door zoom=1.7 Orvina=-1.5,-0.2 Finch=-0.5,-0.2 Pim=0.9,-0.2
    Finch (talk, letter): Your mother asks whether you're still afraid of the dark.
    Pim (smile): Write that it's all right. It only wants somebody to talk to.
    Finch (talk): And of Thursdays?
    Pim (worry): One thing at a time.
    Pim leaves

event pim_ends_4
    scene door zoom=1.7 Orvina=-1.5,-0.2 Juniper=0.1,-0.2 Pim=1.2,-0.2
    Pim (talk): Are you never scared?
    Juniper (talk): I am. Every time.
    Pim (surprise): And you go all the same?
    Juniper (smile): Otherwise it would only be a tree.
    [Pim writes that down.]
    & Juniper leaves
    Pim leaves

# ---- Pim's own valley (builtin/scenes/BuddyScene.xml), counted from its middle, where the camera rests.
places 109.5,73.5
    pim_valley 0,-0.9
    pim_guide -0.12,-3.1
    pim_home 1.9,-3.38
    pim_pond -2.14,-3.1
    pim_oak -3.94,-1.72
    pim_boat -0.44,-1.82
    pim_island 1.64,-0.36
    pim_tree 3.92,-2.06
    pim_stop_1 -2.98,-2.14
    pim_stop_2 -2.04,-2.12
    pim_stop_3 1.18,-1.72
    pim_stop_4 2.62,-2.3
    pim_stop_5 2.68,-2.62

event pim_dares_1
    scene pim_pond+0.9,-0.3 zoom=2.2 Pim=pim_home Juniper=pim_guide
    Pim goes pim_pond+0.85,0.9
    Pim (worry, list): They're all looking at me. Each with one eye.
    Juniper (talk): Perhaps they like your hat.
    sound drawer_open
    throw woolly_hat Pim pim_pond+0,0.3
    & do BuildingAction buildingName=pim_post progressSkin=repaired
    do BuildingAction buildingName=pim_pond progressSkin=repaired
    [In the rucksack there are spare ones. For emergencies.]
    Pim (surprise): Now they're not ducks any more. Now they're an outing.
    & camera pim_valley 1.4
    Pim goes pim_stop_1

event pim_dares_2
    scene pim_oak+1,-0.2 zoom=1.7 Pim=pim_stop_1 Juniper=pim_oak+2.1,-0.5
    Pim (worry): There's somebody in there. With eyes.
    Juniper (talk): And what are they doing?
    show torch pim_oak+0,1
    Pim (surprise): They're scared of me!
    do BuildingAction buildingName=pim_oak progressSkin=repaired
    effect sparkle pim_oak+0,1
    Pim (smile): I'll leave my torch here. Just for the owl.
    & camera pim_valley 1.4
    & Juniper goes pim_guide
    Pim goes pim_stop_2

event pim_dares_3
    scene pim_boat+0,-0.3 zoom=1.7 Pim=pim_stop_2 Juniper=pim_boat+1.6,-0.5
    Pim (worry): And if it sinks?
    Juniper (talk): It's lying on the lawn. Upside down.
    Pim (worry): So it's happened before!
    Pim goes pim_boat+-0.3,-0.25
    Pim hides
    do BuildingAction buildingName=pim_boat progressSkin=repaired
    Pim (joy): Juniper! In here the floor's on top!
    & camera pim_valley 1.4
    & Juniper goes pim_guide
    Pim appears pim_stop_3

event pim_dares_4
    scene pim_island+0,-1.3 zoom=1.7 Pim=pim_stop_3 Juniper=pim_stop_3+-1.3,-0.3
    Pim (worry): How deep is it?
    Juniper (talk, frog): Litre can stand in it.
    Pim hides
    sound water_splash
    do BuildingAction buildingName=pim_island progressSkin=repaired
    Pim appears pim_island+0.35,-0.1
    put duck_in_hat pim_island+-1.95,0.25 size=0.7
    put duck_in_hat pim_island+-2.45,0.33 size=0.7
    put duck_in_hat pim_island+-2.95,0.41 size=0.7
    [Behind him swim the ducks, in single file, in their hats.]
    Pim (joy): They've come along! In case I get scared!
    & camera pim_valley 1.4
    & Juniper goes pim_guide
    Pim appears pim_stop_4

event pim_dares_5
    scene pim_tree+-0.9,-0.3 zoom=1.6 Pim=pim_stop_4 Juniper=pim_tree+-2.5,-0.4
    Juniper (talk): That's the highest. You can see everything from up there.
    Pim (worry): Thursdays, too?
    Pim hides
    do BuildingAction buildingName=pim_tree progressSkin=repaired
    camera pim_tree+-0.6,1 1.7
    Pim (surprise): There's one over there! It's tiny!
    show notes pim_tree+-1,2.9
    [He crosses it off his list.]
    & camera pim_valley 1.4
    & Juniper goes pim_guide
    Pim appears pim_stop_5

# He runs home, and is back before the quilts lie straight. They come down when the scene is over.
event pim_runs_1
    scene pim_pond+0.5,-0.3 zoom=2.2 Pim=pim_stop_1 Juniper=pim_guide
    show duck pim_pond+0,0.8
    [One of the ducks says: quack.]
    Pim flees pim_away
    Juniper (talk): That was 'good morning'.
    camera pim_home+-0.9,0.48 1.8
    Pim appears pim_away
    Pim runs pim_home
    Pim (worry): Oh. Good morning.
    camera pim_valley 1.4

event pim_runs_2
    scene pim_oak+1.4,-0.3 zoom=1.7 Pim=pim_stop_2 Juniper=pim_oak+2.9,-0.6
    Pim (surprise): There's one behind me! He's completely flat!
    Pim flees pim_away
    Juniper (talk): That's your shadow!
    & Juniper goes pim_guide
    camera pim_home+-0.9,0.48 1.8
    Pim appears pim_away
    Pim runs pim_home
    Pim (worry): He ran, too. I think he was scared.
    camera pim_valley 1.4

event pim_runs_3
    scene pim_boat+0.6,-0.3 zoom=1.7 Pim=pim_stop_3 Juniper=pim_guide
    [Something growls. Quite near.]
    Pim flees pim_away
    Juniper (talk): That was your tummy!
    camera pim_home+-0.9,0.48 1.8
    Pim appears pim_away
    Pim runs pim_home
    show bun pim_home+0,2.3
    Pim (smile): I know. I've fetched it something.
    camera pim_valley 1.4

event pim_runs_4
    scene pim_tree+-1.3,-0.3 zoom=1.6 Pim=pim_stop_4 Juniper=pim_tree+-2.9,-0.5
    sound whoosh
    throw notes Pim pim_tree+0,1.9
    Pim (surprise): My list! Now I don't know what I'm afraid of!
    Pim flees pim_away
    Juniper (talk): It's up in the tree house!
    & Juniper goes pim_guide
    camera pim_home+-0.9,0.48 1.8
    Pim appears pim_away
    Pim runs pim_home
    Pim (worry): Then I'll have to go up there, I suppose.
    camera pim_valley 1.4
