# Reads the lines that src/engine/system/FrameMeter.cpp writes. Times are in milliseconds, sizes in bytes. `tools/speed` explains the cost.
# The fields, separated by tabs:
#   Meter frame   start, end, cost, the part of the cost in which the thread was working, the longest phases
#   Meter mark    real clock, the app's clock, then totals so far: frames, frames that weren't shown, cost; then a label, and again totals so far:
#                 cost of frames over 1 ms, time between frames that weren't shown and the next ones
#   Meter memory  heap, scripts, all resident memory, a label

BEGIN { kLongFrame = 8; kSlowTap = 100; kListed = 12; kMegabyte = 1024 * 1024 }

function remember(name) { real[name] = $3; clock[name] = $4; busy[name] = $9; held[name] = $10 }

# Prints the rows with the greatest keys. Sets these keys to -1.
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
$8 == "connected" { remember("connected"); connected = 1 }
$8 == "tapped" { remember(++tap); tapName[tap] = step ": " act; tapped = 1 }

$8 ~ /^act / {
    act = substr($8, 5)
    if (act ~ /^do /) step = substr(act, 4)
    if (act ~ /^(tap|play|back|pay)/) lastDeed = substr(act, 1, 40)
    # If the road waits for a node or text straight after a tap, measure how long the tap takes to bring it.
    if (act ~ /^wait / && tapped && tapName[tap] ~ /: tap /) leadsTo[substr(act, 6)] = tap
    if (act !~ /^gone /) tapped = 0
}

$8 ~ /^seen / {
    words = substr($8, 6)
    if (connected) toMain = toMain sprintf("  %d ms, %d of them in busy frames;", $3 - real["connected"], $9 - busy["connected"])
    connected = 0
    if (!(words in leadsTo)) next
    from = leadsTo[words]
    delete leadsTo[words]
    tapCost[++taps] = $9 - busy[from] + $10 - held[from]
    if (tapCost[taps] > kSlowTap) ++slowTaps
    tapWait[taps] = $4 - clock[from]
    tapRow[taps] = sprintf("  %6.1f ms (%.1f in busy frames, %.1f held for pictures); %d ms on the app's clock  %s, until %s",
                           tapCost[taps], $9 - busy[from], $10 - held[from], tapWait[taps], tapName[from], words)
}

END {
    printf "First frame: %d ms after the library was loaded\n", firstFrame
    printf "From \"connected\" to the main page:%s\n", toMain
    printf "From a tap to its page, %d times; %d cost over %d ms. The costliest:\n", taps, slowTaps, kSlowTap
    list(tapCost, tapRow, taps)
    print "The longest, with downloads, servers and animations:"
    list(tapWait, tapRow, taps)
    printf "Frames: %d, %.3f ms in the mean; %d weren't shown, while pictures were decoded.\n", frames, allCost / (frames ? frames : 1), heldFrames
    printf "Over %d ms: %d, and %d by work alone.\n", kLongFrame, longFrames, longByWork
    list(frameCost, frameRow, longFrames)
    printf "Memory, with the Java machine's:\n%s", memory
}
