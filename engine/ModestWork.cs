using System.Runtime.InteropServices;

namespace Ostrel;

/// <summary>Work on a thread of its own that leaves the cores to the picture: long sums, and whatever nobody waits for.</summary>
public static partial class ModestWork
{
    // The picture's threads get nine times as much of a core that both want.
    private const int Niceness = 10;

    /// <summary>Whoever throws in it ends the program: catch what may fail.</summary>
    public static Thread Start(string name, Action work)
    {
        var thread = new Thread(() =>
        {
            // There the runtime's own priorities do nothing; asked for "process 0", the system takes the calling thread.
            if (OperatingSystem.IsLinux())
                _ = setpriority(0, 0, Niceness);
            work();
        })
        {
            IsBackground = true,
            Priority = ThreadPriority.BelowNormal,
            Name = name,
        };
        thread.Start();
        return thread;
    }

    [LibraryImport("libc")]
    private static partial int setpriority(int kind, int id, int niceness);
}
