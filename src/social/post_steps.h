#pragma once

// Steps of a journey with friends and their post:
//     parcel Greta gives 5     lies at the counter, beside what the server has there; asks 5: he wants some
//     parcel Greta writes Hello, you!
//     expect parcels 3         so many lie there
//     fence Anna               says hello there by that name, without any windows
//     expect fence open        one is logged in there
//     friends 2                else it fails: so many does the server know
// and the number `friendhearts`. For testers it lists what of all this nobody opens.
void AddPostSteps();
