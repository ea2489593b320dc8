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
idle Orvina gazebo weight=10 from=music_3_thursday
    goes gazebo_left gazebo_right
    gazes
    waits 8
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
    Today I found nothing. It was lying right on top. from=music_3_thursday
    I've cleaned the third window. There's a whole valley behind it! from=music_3_thursday
    The cat has brought me a key. I daren't ask what it's for. from=music_3_thursday
    I've planted a button. Around here, one never knows. from=music_3_thursday
    I've put a label on the kettle. Now it thinks it's somebody. from=music_3_thursday
    Odile writes: 'Never open cupboard nine.' We only have eight. from=music_3_thursday
    I've lost the list of lost things. It's rather restful. from=music_3_thursday
    I dreamed I'd found everything. When I woke up, a shoe was gone. from=music_3_thursday
    One door here only opens if you knock from inside. from=music_3_thursday
    I said 'home' today, by accident. It felt about right. from=music_3_thursday
    A sock ran past me today. There was a mouse in it. I let them both go. from=music_3_thursday
    I've sorted the keys by what they might open. Most of them are optimists. from=music_3_thursday
    The attic creaks at night. I creak back. Now we get on. from=music_3_thursday
    Somebody brought an umbrella back. In the rain! That's what I call character. from=music_3_thursday
    I counted the stairs. One more than yesterday. I'm keeping it. from=music_3_thursday
    This clock runs backwards. By evening it's breakfast again. from=music_3_thursday
    I've found a treasure map. It says: 'You're holding it.' from=music_3_thursday
    Somebody had lost their patience. It was waiting by the gate. from=music_3_thursday
    A moth has eaten a hole in my hat. Now we both have a window. from=music_3_thursday
    I've tidied the shelves. Now nobody can find anything. Not even me. from=music_3_thursday
    I found a four-leaf clover. I put it back. Somebody may be looking for it. from=music_3_thursday
    I said good evening to the coat stand. It was wearing my coat. from=music_3_thursday
    There's a draught in the library. It's on page forty by now. from=music_3_thursday
    In the evening my shadow's so tall. It still won't fetch the jam down. from=music_3_thursday
    Lost: one umbrella. Found: eleven. I think they've had children. from=music_3_thursday
    I've written to myself. Mr Finch says he'll see what he can do. from=music_3_thursday
    The stairs creak a tune. If I skip the third one, it's a sad one. from=music_3_thursday
    Tonight there's a lamp in every window. Even where nobody lives. dates=1220-1226
    The brook had a cold. Now it's humming again. dates=220-224
    Today all the valley's single socks meet on the washing line. dates=510-512
    A star came down behind the hill. I've got a label ready. dates=810-813
    Forty lanterns on the hill. As if the stars were out for a walk. dates=1110-1112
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
idle Finch calls weight=10 from=music_3_thursday
    goes grey_gate greenhouse_1
    bows
    waits 8
idle Finch downhill weight=10 from=music_3_thursday
    goes gazebo_right pond_right
    nods
    waits 9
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
    Two cards today: 'Wish you were here.' To each other. From here. from=music_3_thursday
    My hedgehogs are admired. One lady has asked for a badger. from=music_3_thursday
    I've weighed it: going uphill, good news is lighter. from=music_3_thursday
    The mayor has had a letter from himself. He's still thinking of a reply. from=music_3_thursday
    New boots, quite silent. Now the dogs bark after I've gone, poor things. from=music_3_thursday
    I never read letters. I only listen to the envelope a little. from=music_3_thursday
    The stamp had fallen off. I carried that one on trust. from=music_3_thursday
    The Millers' grandchild has written its first letter. All jam. Beautiful. from=music_3_thursday
    I met the postman from the next valley. We both rang. from=music_3_thursday
    A love letter weighs the same as a bill. It's carried in differently. from=music_3_thursday
    They've given me a bicycle. I push it. It likes the fresh air. from=music_3_thursday
    My bag's almost empty today. I took the long way, so that nobody notices. from=music_3_thursday
    'Return to sender.' So we had tea: the sender, the letter and I. from=music_3_thursday
    'Do not tilt', said the parcel. I haven't bowed to anybody all day. from=music_3_thursday
    I once put a letter in the wrong box. They've been married for thirty years. from=music_3_thursday
    The letter box was full of leaves. I've sorted them. By tree. from=music_3_thursday
    I rang today, and three doors opened. I had a letter for the fourth. from=music_3_thursday
    The first snowflake had no address. It melted while I was looking it up. dates=1204-1208
    So many parcels! One of them giggled on the way. dates=1220-1226
    The year's first bee! She went through my bag and kept the seed catalogue. dates=320-324
    So many wishes tonight, and not one has a stamp. I'm taking them all the same. dates=810-813
    Tonight I walk at the back. Somebody has to carry those who fall asleep. dates=1110-1112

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
idle Maud guests weight=10 from=music_3_thursday
    goes plaza_west house_left
    waves
    waits 8
idle Maud brook weight=10 from=music_3_thursday
    goes well_right gazebo_left
    laughs
    waits 9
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
    I baked the captain out of dough! He rose till the oven door flew open! from=music_3_thursday
    Who leaves their crusts? I only want to talk! Loudly! from=music_3_thursday
    Flour on my nose? That's not flour! That's experience! from=music_3_thursday
    I'm going on a diet! From the thirty-second! from=music_3_thursday
    One bun for the road! One for the way back! And one so they're not lonely! from=music_3_thursday
    The bread was up before me! Now we're not speaking! from=music_3_thursday
    What do I weigh? Exactly one Maud! from=music_3_thursday
    Somebody said 'just a thin slice'! I had to sit down! from=music_3_thursday
    I've invented a new cake! It's the old one upside down! Shh! from=music_3_thursday
    Raisins? I count them! Everybody gets too many! from=music_3_thursday
    I forgot the salt! Everybody said: 'How refined!' I'm never telling! from=music_3_thursday
    My rolling pin's gone! Whoever's got it is holding it wrong! from=music_3_thursday
    Somebody ordered half a bun! Which half am I supposed to bake? from=music_3_thursday
    The dough sighs when I knead it! So do I! We understand each other! from=music_3_thursday
    I praised the rolls! Now they're all puffed up! from=music_3_thursday
    Somebody sat on my cake! Now it's a biscuit! from=music_3_thursday
    I can't find the big pot! It's a pot! And it's big! from=music_3_thursday
    A new year! A new dough! The old one's coming along! dates=1230-102
    The shortest day and the longest supper! That's how it's done! dates=1220-1226
    Spring! All windows open! The bread wants to look out! dates=320-324
    The sun was up before me! What a cheek! dates=620-624
    Harvest! The pumpkin gets a chair of its own! dates=920-925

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
idle Teodor sun weight=10 from=music_3_thursday
    goes clocks plaza_east
    gazes
    waits 11
idle Teodor answer weight=10 from=music_3_thursday
    goes fountain_right signpost
    waits 6
    nods
    waits 5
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
    I'm repairing the sundial. It stops every evening. from=music_3_thursday
    Mrs Miller asked me the time. We had coffee. Then I told her. from=music_3_thursday
    I have built a clock without hands. It has never been wrong. from=music_3_thursday
    Half past. Past what, I shall know in a moment. from=music_3_thursday
    Yesterday I forgot all my glasses. Such a soft, pretty day. from=music_3_thursday
    I'm expected at four. By whom, I'll remember at five. from=music_3_thursday
    The cuckoo has asked for a window. I see his point. from=music_3_thursday
    I've washed the sand in the hourglass. The hours are much brighter. from=music_3_thursday
    Somebody said that time flies. I have checked all the screws. from=music_3_thursday
    My watch is at the clockmaker's. I keep telling myself: Thursday. from=music_3_thursday
    I have set one clock wrong on purpose. One does like a little company. from=music_3_thursday
    Yes, gladly! Oh. We had already come to the next question. from=music_3_thursday
    My stopwatch has stopped. Strictly speaking, it works. from=music_3_thursday
    The egg timer and I disagree. The egg is on my side. from=music_3_thursday
    The missing minute has turned up. Behind the cupboard. A little dusty. from=music_3_thursday
    I have lent somebody five minutes. I am still waiting for them. from=music_3_thursday
    The alarm clock rang. I was up already. It was rather disappointed. from=music_3_thursday
    I have oiled the door. Now nobody hears me coming late. from=music_3_thursday
    I was too early today. I went home again and came back on time. from=music_3_thursday
    At midnight my clocks strike twelve. One after the other, till half past. dates=1230-102
    The shortest day. I have checked it. Nothing is missing. dates=1220-1226
    I am wearing two of the same. Today, on Sock Day! How embarrassing. dates=510-512
    The longest day! And I am only half of it late. dates=620-624
    My plum tree has borne a plum. We are having it at four. dates=920-925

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
idle Juniper beyond weight=10 from=music_3_thursday
    goes bridge gazebo_left chapel_right
    points
    waits 6
idle Juniper neighbour weight=10 from=music_3_thursday
    goes grey_gate west_path
    cheers
    waits 6
lines Juniper
    Your house has thirty-one windows. In two of them you can see you dance.
    How old are you? It's for the legend of the map.
    Litre's asleep. Can you be interesting more quietly? from=spring_1_frog
    If I draw a secret very small, is it still one?
    On the map Mr Finch is a dotted line. Because of the rests. from=bakery
    I've rubbed something out. For Miss Crane. I never rub things out. from=bells
    The map's finished. Now I'm doing it again, from behind. from=music_3_thursday
    Do grown-ups know that doors have two sides? You can hear on both. from=music_3_thursday
    Litre has a friend. She's smaller. Guess what she's called. from=music_3_thursday
    My tooth's grown back. Now I can't whistle. That was a bad swap. from=music_3_thursday
    I wasn't eavesdropping. I was measuring the hedge. From inside. from=music_3_thursday
    How does a snail notice that it's come home? from=music_3_thursday
    I asked Miss Crane if she was ever nine. She said: 'Briefly.' from=music_3_thursday
    I found a place where nobody's ever been. Now I've been there. Bother. from=music_3_thursday
    My boots are full of pond. That way I've always got some with me. from=music_3_thursday
    Mr Bell says 'in a minute'. I've mapped that minute. It's huge. from=music_3_thursday
    Where does a hole go when you fill it in? from=music_3_thursday
    When I grow up I'll be a lighthouse. Or a vet. from=music_3_thursday
    I told the echo a secret. It told everybody. from=music_3_thursday
    Mum says: home when it gets dark. So I've brought a lamp. from=music_3_thursday
    I measured Mr Finch's shadow. In the evening he's a giant. He was pleased. from=music_3_thursday
    Do fish notice when it rains? I held an umbrella over them, just in case. from=music_3_thursday
    My map's so exact that there's a very small me on it, drawing a map. from=music_3_thursday
    Litre won the staring match. He doesn't even know we were playing. from=music_3_thursday
    Who wakes the cockerel? Somebody's got to start. from=music_3_thursday
    I've buried a treasure! Now I haven't got a spoon for my soup. from=music_3_thursday
    If I walk backwards the whole way, do I arrive early? from=music_3_thursday
    I've counted the clouds. I think one of them went round twice. from=music_3_thursday
    I taught Litre to sit. He could do it already. from=music_3_thursday
    My map's got a hole in it. That's where the mouse lives now. from=music_3_thursday
    This year I'll be ten. I said so last year, too. dates=1230-102
    It's snowing up on the hill! I'm counting the flakes. I've got to seven. dates=1204-1208
    Where does the winter live in spring? Has it got a house? dates=320-324
    Two of the socks have fallen in love. They don't match at all! dates=510-512
    I saw a falling star and wished for something. It's green and it jumps. dates=810-813
    Lantern walk tonight! Mine's a frog! It was meant to be a moon. dates=1110-1112

# ---- Ysolde
idle Ysolde beds weight=10
    goes herb_bed lawn_west_3 pond_left
    looks
    waits 11
idle Ysolde greenhouse weight=7
    goes greenhouse_left greenhouse_right
    looks
    waits 12
idle Ysolde company weight=10 from=music_3_thursday
    goes plaza_east fountain_left
    nods
    waits 9
idle Ysolde daisy weight=10 from=music_3_thursday
    goes daisy gazebo_right
    looks
    waits 10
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
    The tomatoes are blushing. All I said was good morning. from=music_3_thursday
    I pulled up a weed and apologised. It has moved back in. from=music_3_thursday
    The hydrangea's sulking. I praised a daisy in front of her. from=music_3_thursday
    Somebody has trodden on the lawn. It says it's fine. It isn't. from=music_3_thursday
    I sneezed, and forty dandelions moved house. from=music_3_thursday
    I told the beans there's nothing up there. They'd rather check. from=music_3_thursday
    There's nobody in this pot yet. I say good night to it anyway. from=music_3_thursday
    The mint thinks the whole bed is hers. Nobody dares to tell her. from=music_3_thursday
    Don't worry about the weeping willow. It's only her hair. from=music_3_thursday
    I was invited to tea. I took a small fern along. He did the talking. from=music_3_thursday
    The sunflower turned round when I came. I didn't know where to look. from=music_3_thursday
    It's the ivy that holds the wall up. It asked me not to mention it. from=music_3_thursday
    Somebody smiled at me. I smiled back. At the fern beside him, but still. from=music_3_thursday
    The radishes are ready. They'd like to be asked first, all the same. from=music_3_thursday
    The moss has grown a whole inch. We're all quite out of breath. from=music_3_thursday
    I said good night to all the tulips. By the last one it was morning. from=music_3_thursday
    The bees asked after you. Well, they hummed. But kindly. from=music_3_thursday
    The watering can leaks. The violets think it's an excellent can. from=music_3_thursday
    I'm practising small talk. The potatoes say I'm getting better. from=music_3_thursday
    The snow stops at our hedge. I asked it to. dates=1204-1208
    The snowdrops have rung. Quite softly, so the others can sleep on. dates=220-224
    Tonight the flowers may stay up as long as they like. dates=620-624
    The apples like to be picked by somebody they know. dates=920-925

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
idle Rook ducks weight=10 from=music_3_thursday
    goes pond_left pond_right
    startles
    waits 8
idle Rook sky weight=10 from=music_3_thursday
    goes chapel_left gazebo_left
    gazes
    waits 9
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
    I once hid from a storm! He looked for me for three days! from=music_3_thursday
    Through my telescope I have seen tomorrow! Rather cloudy! from=music_3_thursday
    The ducks have elected me! To what, they won't say! from=music_3_thursday
    I have never been lost! The country was, now and then! from=music_3_thursday
    Afraid of heights? Never! Only of the depth underneath! from=music_3_thursday
    Wind from the west! I'd know that voice anywhere! from=music_3_thursday
    My coat is all patches now! The coat must be somewhere inside! from=music_3_thursday
    A gull once asked me the way! I pointed bravely! from=music_3_thursday
    I sleep in the basket now! Tied down twice! I'm a sleep-flyer! from=music_3_thursday
    Today I told the truth! They wanted their buns back! from=music_3_thursday
    I once lent a cloud my handkerchief! It has rained politely ever since! from=music_3_thursday
    The echo and I have fallen out! It simply must have the last word! from=music_3_thursday
    I once landed in the middle of a wedding! They thought I was the cake! from=music_3_thursday
    My compass points to the bakery! I can find no fault in it! from=music_3_thursday
    I once flew so fast that I met myself setting off! from=music_3_thursday
    I once ran out of sky! I had to turn round! from=music_3_thursday
    I have seen the new year already! From above! It waved! dates=1230-102
    I know that snowflake! We met over the sea! dates=1204-1208
    The snowman has left without a word! He forgot his hat! dates=220-224
    Last night the sun wouldn't go down! I hadn't finished my story! dates=620-624
    A falling star! I told it to hold on tight! dates=810-813
    I once grew a carrot so long that they complained on the other side! dates=920-925

# ---- Vesper
idle Vesper inspection weight=10
    goes west_path greenhouse_1 plaza_west
    looks
    waits 12
idle Vesper gate weight=5
    goes grey_gate
    sighs
    waits 12
idle Vesper guest weight=10 from=music_3_thursday
    goes tea_table plaza_east
    nods
    waits 11
idle Vesper beds weight=10 from=music_3_thursday
    goes herb_bed gazebo_right
    looks
    waits 10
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
    Your roses talk to mine. Through the hedge. I have not intervened. from=music_3_thursday
    Somebody has put a bench in my view. I have sat on it. Sternly. from=music_3_thursday
    I do not collect teapots. There simply are eleven of them. from=music_3_thursday
    The cat has walked across my piano. It is improving. from=music_3_thursday
    Today I went out without gloves. Nobody fainted. from=music_3_thursday
    I have been called 'dear' twice this week. I am keeping a record. from=music_3_thursday
    I hum while I water. It is for the plants. Kindly do not listen. from=music_3_thursday
    There is a frog in my birdbath. We are on formal terms. from=music_3_thursday
    My list of things I disapprove of has grown shorter. I disapprove. from=music_3_thursday
    The child has painted a corner of my gate yellow. I have ordered more. from=music_3_thursday
    Somebody asked how I am. I have requested time to consider. from=music_3_thursday
    The cat now sleeps on my side of the wall. I have not signed anything. from=music_3_thursday
    I have baked a cake. We shall not speak of it. There is some left. from=music_3_thursday
    The captain waved from up there. I adjusted my gloves. Twice. from=music_3_thursday
    I was invited to play cards. I lost. They wish me to come again. from=music_3_thursday
    I have counted the steps to your gate. There were fewer than I had feared. from=music_3_thursday
    I have resolved to change nothing. It is going splendidly. dates=1230-102
    I have put a lamp in my window. It is for reading. They may wave if they must. dates=1220-1226
    A tulip greeted me this morning. I nodded. Briefly. dates=320-324
    That red sock is not mine. Kindly hang it next to the green one. dates=510-512
    My lantern is grey. It glows all the same, I am told. dates=1110-1112

# ---- At the chessboard
lines Silas
    Whose move is it? We don't talk about that.
    I'm thinking. It looks like sleeping, only with more moss.
    My queen went for a walk on Tuesday. She'll find her way back.
    There's a snail on the board. In spring it was one square further back.
    I know what she's up to. She learnt it from me. Or I from her.
    You have to think ten moves ahead. I'm at two. Quiet, please.
    I moved my king into the corner last winter. It's warmer there.
    If I win, we'll have to start all over again. I'd rather think.
lines Winifred
    Me, cheating? I'll tell you all about it when I've won.
    The duck moves like a bishop. On Sundays like a duck.
    Shh. He's thinking. I've had two moves already.
    His bishop was made of gingerbread. 'Was', I say.
    I let him win once. He's still wondering how.
    I said 'check' on Monday. He'll have heard it by Friday.
    The rules? They're under the table leg. It wobbled.
    My king had cold feet. I've knitted him a rug.

# ---- Marmalade
idle Marmalade prowl weight=10
    goes house_left lawn_southwest lawn_east_1 fountain_left mailbox
    waits 6
idle Marmalade nap weight=10
    sits
    waits 20
    stands
