-- The steps of a flight, each with its parts out of flightAct. Steps follow each other at the press of the button.
return {
    flight_actionInfo_len = { value = 2 },
    flight_actionInfo_1 = { arr = { 1 } },
    flight_actionInfo_2 = { arr = { 2 } },
    flight_actionInfo_end = { value = 3 },
}
