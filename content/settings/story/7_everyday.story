# What people do between the scenes, each for as long as the last scene has left them in the garden.

# ---- Orvina
idle Orvina plaza weight=10 from=training_1_gate
    goes start plaza_south plaza_east daisy
    looks
    waits 7
idle Orvina post weight=4 from=training_1_gate
    goes mailbox
    looks
    waits 5
idle Orvina gate weight=4 from=training_1_gate
    goes start
    waves
    waits 6
idle Orvina bench weight=5 from=spring
    goes bench_1 bench_2
    sits
    waits 12
    stands
idle Orvina well weight=4 from=bakery
    goes well_left
    looks
    waits 6
idle Orvina stall weight=4 from=glass
    goes stall_right
    laughs
    waits 6
lines Orvina
    Have you seen a trowel? It was in my other hand.
    I find what others lose. My left glove is still on the list.
    Was I humming again? I don't even know that song.
    I asked the daisy the way. It only knows up.
    I used to have pockets. Now I have buns. from=bakery
    Odile even labelled the cat. 'Not lost. Not mine.' from=glass
lines Orvina tap=gate
    It squeaks when I leave, too. I take it as a compliment.
lines Orvina tap=fountain
    I've listened for an hour. It hasn't repeated itself once.
lines Orvina tap=cottage
    Stand here long enough, and somebody hands you a bun.
lines Orvina tap=greenhouse
    In there it's always summer. When I miss it, I go in.
lines Orvina tap=bridge
    I've nothing to do over there. I just like the middle.
lines Orvina tap=chapel
    The bell is on time now. The village isn't, yet.
lines Orvina tap=house
    Thirty-one windows. I've cleaned two, and now Juniper knows I dance.
lines Orvina tap=gazebo
    It has eight sides. The cat has slept on nine.

# ---- Finch
idle Finch round weight=10
    goes mailbox house_right plaza_east signpost
    looks
    waits 8
idle Finch barrel weight=4
    goes barrel
    waves
    waits 7
idle Finch knees weight=7 from=spring
    goes bench_2
    sits
    waits 18
    stands
lines Finch
    The Millers are grandparents! They'll know as soon as I'm up the hill.
    My left knee says rain, the right one sun. They don't correspond.
    One more letter, and I'll retire. I told the last one the same.
    I still greet the rain barrel. One doesn't just drop a lady.
    I've had a bath! The first since the parcels moved in. from=bakery
    Miss Crane wrote 'Dear Mr Finch'. A complaint followed, but still. from=bells

# ---- Maud
idle Maud stall weight=10
    goes stall_left stall_right
    waves
    waits 9
idle Maud oven weight=5
    goes oven
    looks
    waits 8
idle Maud tea weight=3 from=bakery
    goes tea_table
    laughs
    waits 7
lines Maud
    You're too thin! And don't argue with your mouth empty!
    Late? Me? I've been waiting since four for it to be today!
    The captain pays for buns with stories! The stories have more raisins!
    Mr Bell has just ordered breakfast! Yesterday's!
    Grandmother's sourdough has swallowed a spoon! I'm so proud! from=glass
    Miss Crane bought two loaves! I asked who for. She paid faster! from=glass

# ---- Teodor
idle Teodor well weight=10
    goes well_left well_right
    looks
    waits 12
idle Teodor joke weight=3
    waits 10
    laughs
    waits 4
idle Teodor chapel weight=8 from=music
    goes chapel_left chapel_right
    looks
    waits 12
lines Teodor
    Ten past three. At least it was when you asked.
    Ha! Very good! That was for yesterday's joke.
    One pair is for near, one for far. The third is for finding the other two.
    Come in!
    They say I took too much off the chairs. Has one wobbled since? from=glass
    My father could hear the time in the brook. I laughed. Years later. from=bells

# ---- Juniper
idle Juniper survey weight=10
    goes signpost plaza_west plaza_east lawn_east_1 lawn_east_3
    points
    waits 5
idle Juniper jar weight=5 from=spring
    goes fountain_left lawn_southwest
    looks
    waits 6
idle Juniper frog weight=5 from=glass
    goes pond_right
    looks
    waits 6
    cheers
lines Juniper
    Your house has thirty-one windows. In two of them you can see you dance.
    How old are you? It's for the legend of the map.
    Litre's asleep. Can you be interesting more quietly?
    If I draw a secret very small, is it still one?
    On the map Mr Finch is a dotted line. Because of the rests. from=bakery
    I've rubbed something out. For Miss Crane. I never rub things out. from=bells

# ---- Ysolde
idle Ysolde beds weight=10
    goes herb_bed lawn_west_3 pond_left
    looks
    waits 11
idle Ysolde greenhouse weight=7
    goes greenhouse_left greenhouse_right
    looks
    waits 12
lines Ysolde
    Fern, tell them I'm not in.
    Stand up straight, tulip. We have company.
    Moss has never once interrupted me.
    I've told the daisies about you. Only nice things. They gossip.
    'There are no blue roses.' Who says so? Not the roses. from=glass
    I said good morning to Mr Finch. Directly. I've been resting since. from=bells

# ---- Rook
idle Rook meadow weight=10
    goes meadow_left meadow_right lawn_east_5
    looks
    points
    waits 9
idle Rook tale weight=5
    goes east_fork clocks
    laughs
    waits 8
lines Rook
    I have crossed this garden by night! Upside down! With soup!
    This scar? A cloud. Up there they still have corners.
    How I got my patches? Quickly told. Is supper served here?
    The wind and I have an agreement. He just hasn't read it yet.
    Ducks? Where? Pure coincidence. Keep walking. from=glass
    I'm writing my memoirs. Page one has eleven eagles so far. from=bells

# ---- Vesper
idle Vesper inspection weight=10
    goes west_path greenhouse_1 plaza_west
    looks
    waits 12
idle Vesper gate weight=5
    goes grey_gate
    sighs
    waits 12
lines Vesper
    You are standing on a bulb. Left foot.
    I am not enjoying the view. I am inspecting it.
    Your hedge leans two degrees to the left. I slept badly.
    Good day. That was all.
    I shall be watering at nine. Cocoa would be permissible. from=bells
    The child wants me to smile at the frog. I am practising. from=music

# ---- Marmalade
idle Marmalade prowl weight=10
    goes house_left lawn_southwest lawn_east_1 fountain_left mailbox
    waits 6
idle Marmalade nap weight=10
    sits
    waits 20
    stands
