# Reads the lines of src/engine/system/FrameMeter.cpp. All times are milliseconds.
#   Meter frame  BEGUN ENDED COST OF-THAT-WORKING PHASES
#   Meter mark   REAL-CLOCK APP-CLOCK FRAMES HELD-FRAMES COST-SO-FAR WHAT
#   Meter memory HEAP SCRIPTS RESIDENT WHEN

BEGIN { kLongFrame = 8; kListed = 15; kMegabyte = 1024 * 1024 }

function remember(name) { real[name] = $3; clock[name] = $4; held[name] = $6; cost[name] = $7 }

# Prints the rows with the greatest keys, and uses the keys up.
function list(keys, rows, count,    printed, i, best) {
    for (printed = 0; printed < kListed && printed < count; ++printed) {
        best = 1
        for (i = 2; i <= count; ++i) if (keys[i] > keys[best]) best = i
        print rows[best]
        keys[best] = -1
    }
}

$1 != "Meter" { next }

$2 == "frame" && $5 > kLongFrame {
    frameCost[++longFrames] = $5 + 0
    frameRow[longFrames] = sprintf("  %6.1f ms (%.1f working)  %s: %s;%s", $5, $6, step, lastDeed, $7)
    if ($6 > kLongFrame) ++longByWork
}

$2 == "memory" { memory = memory sprintf("  %s: heap %.1f MB, scripts %.1f MB, resident %.0f MB\n", $6, $3 / kMegabyte, $4 / kMegabyte, $5 / kMegabyte) }

$2 != "mark" { next }

{ frames = $5; heldFrames = $6; allCost = $7 }
$8 == "loaded" { remember("loaded") }
$8 == "first frame" { firstFrame = $3 - real["loaded"] }
$8 == "connected" { remember("connected"); awaitsMain = 1 }
$8 == "tapped" { remember("tap"); tapped = act }

$8 ~ /^act / {
    act = substr($8, 5)
    if (act ~ /^do /) step = substr(act, 4)
    if (act ~ /^(tap|play|back|pay)/) lastDeed = substr(act, 1, 40)
    if (act !~ /^(wait|gone) /) tapped = ""  # a page is what the road waits for straight after a tap
}

$8 == "seen" && act ~ /^wait / {
    if (awaitsMain) toMain = toMain sprintf("  %d ms, %d of them the app's", $3 - real["connected"], $7 - cost["connected"])
    if (tapped ~ /^tap /) {
        own = $7 - cost["tap"]
        tapCost[++taps] = own
        tapWait[taps] = $4 - clock["tap"]
        costRow[taps] = waitRow[taps] = sprintf("  %6.1f ms the app's, %5d ms in all, %5d on its clock, %2d frames held  %s: %s, %s",
                                                own, $3 - real["tap"], $4 - clock["tap"], $6 - held["tap"], step, tapped, act)
    }
    awaitsMain = 0
    tapped = ""
}

END {
    printf "First frame: %d ms after the library was loaded\n", firstFrame
    printf "From \"connected\" to the main page:%s\n", toMain
    printf "From a tap to its page, %d times. The costliest:\n", taps
    list(tapCost, costRow, taps)
    print "The longest, with downloads, servers and animations:"
    list(tapWait, waitRow, taps)
    printf "Frames: %d, %.3f ms in the mean; %d weren't shown, while pictures were decoded.\n", frames, allCost / (frames ? frames : 1), heldFrames
    printf "Over %d ms: %d, and %d by work alone.\n", kLongFrame, longFrames, longByWork
    list(frameCost, frameRow, longFrames)
    printf "Memory, with the Java machine's:\n%s", memory
}
