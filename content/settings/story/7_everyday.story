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
    Thursday again. I've stopped packing for it. from=music_3_thursday
    My left glove is back! The right one has gone to look for it. from=music_3_thursday
    Two wrens have moved into my suitcase. So I can't leave. What a pity. from=music_3_thursday
    Somebody has lost a whole Tuesday. I've looked. It isn't here. from=music_3_thursday
    I hum, the brook hums. One of us is always a little flat. from=music_3_thursday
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
    I retired on Monday. On Tuesday there was post. from=music_3_thursday
    It's downhill all the way to the mill. My knees recommend writing there. from=music_3_thursday
    A postcard isn't a secret, madam. It's a very small newspaper. from=music_3_thursday
    Somebody had posted a bun. I forwarded it. Inwards. from=music_3_thursday
    The dog and I have divided up the village. He does the lamp posts. from=music_3_thursday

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
    The recipe serves eight! It doesn't say eight what! from=music_3_thursday
    Miss Crane wants her slice thicker! Any thicker, and it's called a loaf! from=music_3_thursday
    Yesterday I whispered all day! Nobody noticed! Typical! from=music_3_thursday
    The scales are broken! At last I can bake in peace! from=music_3_thursday
    The sourdough had a birthday! It blew out the oven! from=music_3_thursday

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
    All the clocks agree now. I have nobody left to argue with. from=music_3_thursday
    Yesterday I was on time. Nobody else was there yet. from=music_3_thursday
    A minute is missing. I suspect the cuckoo. from=music_3_thursday
    One cog was left over. The clock runs better. I'm a little hurt. from=music_3_thursday
    The sun rose two minutes late. This once I'll say nothing. from=music_3_thursday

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
    The map's finished. Now I'm doing it again, from behind. from=music_3_thursday
    Do grown-ups know that doors have two sides? You can hear on both. from=music_3_thursday
    Litre has a friend. She's smaller. Guess what she's called. from=music_3_thursday
    My tooth's grown back. Now I can't whistle. That was a bad swap. from=music_3_thursday
    I wasn't eavesdropping. I was measuring the hedge. From inside. from=music_3_thursday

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
    The blue rose gets letters now. I have to read them to her twice. from=music_3_thursday
    I went to a party. For eleven minutes. The ivy can confirm it. from=music_3_thursday
    The nettle would like a hug. She hasn't thought it through. from=music_3_thursday
    The cactus flowered at three in the morning. He hoped nobody would look. from=music_3_thursday
    People are easy, really. You turn them towards the light, too. from=music_3_thursday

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
    Yesterday I flew again! As high as the hedge! What a hedge! from=music_3_thursday
    Margaret has laid an egg in my cap. I've been promoted to nest. from=music_3_thursday
    The balloon has a hole. I call it the door. from=music_3_thursday
    I once had a staring match with the moon! In the morning she gave up! from=music_3_thursday
    My memoirs have come to the true part. I'm leaving two pages blank. from=music_3_thursday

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
    I have bought a second cup. It was on offer. That is the only reason. from=music_3_thursday
    Your hedge is straight now. I find I miss the two degrees. from=music_3_thursday
    I am told that I laughed on Tuesday. There are said to be witnesses. from=music_3_thursday
    I have lost an umbrella. On purpose. One wishes to know what it is like. from=music_3_thursday
    Every week a letter comes from the mill. I iron it before I read it. from=music_3_thursday

# ---- Marmalade
idle Marmalade prowl weight=10
    goes house_left lawn_southwest lawn_east_1 fountain_left mailbox
    waits 6
idle Marmalade nap weight=10
    sits
    waits 20
    stands
