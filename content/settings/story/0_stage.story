# Who plays, and where. README.md has the words of these scripts.

people Orvina Finch Maud Teodor Juniper Ysolde Rook Vesper Marmalade

# The middles of the stages, where people's feet are, counted from the middle of the garden.
places 9.5,73.5
    gate        0,-6.7
    lane        0,-8.3
    daisy       0.1,-3.9
    plaza       0.2,-3.1
    signpost    2.6,-3.7
    bench       -1.7,-2.6
    lavender    -2.35,-4.5
    rose        -2.3,-2.7
    thyme       -1.9,-2.8
    bed         -2.2,-1.3
    bridge      -3.4,-2.3
    door        0.2,-0.3
    postbox     1.7,-0.3
    attic       0.2,2.2
    tea         -2.85,-0.1
    stall       -5,-0.6
    oven        -6.6,-0.6
    arch        -7.1,-0.2
    counter     -7.75,-0.8
    cottage     -8.3,-0.1
    herbs       -4.85,-3.5
    pond        -6,-3.9
    greenhouse  -10,-3.1
    west_lawn   -7.7,-3.1
    bud         -10.1,-4.4
    grey_gate   -12.2,-1.6
    well        4.2,-1.8
    crank       3.25,-1.7
    desk        4.7,-0.1
    clocks      4,-3.6
    meadow      5.95,-5
    white_gate  7.66,-3.9
    chapel      7.3,0.4
    washing     9.7,-0.1
    gazebo      9.4,-3.4
    hills       0,3
    mill        -3,3.3
