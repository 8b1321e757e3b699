# Prints how many processes may run at once: MORE than there are cores, but only as many as free memory holds, if each takes 800 MB
# and one 500 MB more, as compilers do. BESIDE others run already. It is at least one.
# A container is a group of processes that may have less than its machine. It tells so in the folder GROUPS.

function first_line(file,   line) {
    getline line < (groups group "/" file)  # which leaves it empty where there is no such file
    return line
}

# The newer kind of groups names its files otherwise than the older. What one keeps of files is free: it gives that back.
function look(   line, word, time, size, room) {
    room = first_line("memory.max") first_line("memory.limit_in_bytes")
    if (room ~ /^[0-9]/) {
        while ((getline line < (groups group "/memory.stat")) > 0) {
            split(line, word, " ")
            sub(/^total_/, "", word[1])
            size[word[1]] = word[2]
        }
        room -= (first_line("memory.current") first_line("memory.usage_in_bytes"))
        room = (room + size["active_file"] + size["inactive_file"]) / 1e6
        if (room < free) free = room
    }
    split(first_line("cpu.max") first_line("cpu.cfs_quota_us") " " first_line("cpu.cfs_period_us"), time, " ")
    if (time[1] ~ /^[0-9]/ && time[1] / time[2] < cores) cores = time[1] / time[2]
}

BEGIN { free = 1e9 }
/^MemAvailable:/ { free = $2 / 1000 }
/^[0-9]+:/ {  # a group that this process is in, which may lie in others; a container sees its own as the outermost
    split($0, part, ":")
    group = (part[2] == "" ? "" : "/" part[2]) substr($0, length(part[1] part[2]) + 3)
    for (look(); group != ""; look()) sub("/[^/]*$", "", group)
}
END {
    most = int(cores + 0.99) + more
    fit = int((free - 500) / 800) - beside
    print(fit < 1 ? 1 : fit > most ? most : fit)
}
