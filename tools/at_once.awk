# Prints how many processes should run at the same time, at least 1: the number of cores plus MORE, or fewer if the free memory doesn't
# hold so many. Each process needs 800 MB, and one of them 500 MB more, as compilers do. BESIDE is the number of processes that run
# already and need memory, too.
# In a container, a program may use fewer cores and less memory than the machine has. The system describes these limits by groups of
# processes: a group may be inside others, and the lowest limit counts. GROUPS is the folder with the files of the groups.

function first_line(file,   line) {
    getline line < (groups group "/" file)  # if there is no such file, the line stays empty
    return line
}

# Applies the limits of one group. Newer systems call the files memory.max and cpu.max, older ones by the longer names.
function apply_limits(   line, word, time, size, room) {
    room = first_line("memory.max") first_line("memory.limit_in_bytes")
    if (room ~ /^[0-9]/) {
        while ((getline line < (groups group "/memory.stat")) > 0) {
            split(line, word, " ")
            sub(/^total_/, "", word[1])
            size[word[1]] = word[2]
        }
        room -= (first_line("memory.current") first_line("memory.usage_in_bytes"))
        # Copies of files in memory count as free, because the system drops them when a program needs the memory.
        room = (room + size["active_file"] + size["inactive_file"]) / 1e6
        if (room < free) free = room
    }
    split(first_line("cpu.max") first_line("cpu.cfs_quota_us") " " first_line("cpu.cfs_period_us"), time, " ")
    if (time[1] ~ /^[0-9]/ && time[1] / time[2] < cores) cores = time[1] / time[2]
}

BEGIN { free = 1e9 }  # megabytes
/^MemAvailable:/ { free = $2 / 1000 }
# A line of /proc/self/cgroup names a group of this process, such as 4:memory:/docker/1. The loop goes on to the groups around it. The
# last one is the outermost, whose name is empty. A container sees its own group as the outermost.
/^[0-9]+:/ {
    split($0, part, ":")
    group = (part[2] == "" ? "" : "/" part[2]) substr($0, length(part[1] part[2]) + 3)
    for (apply_limits(); group != ""; apply_limits()) sub("/[^/]*$", "", group)
}
END {
    most = int(cores + 0.99) + more
    fit = int((free - 500) / 800) - beside
    print(fit < 1 ? 1 : fit > most ? most : fit)
}
