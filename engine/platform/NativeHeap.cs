using System.Runtime.InteropServices;

namespace Ostrel;

/// <summary>Rules for the memory of native code, such as pictures that are read or drawn.</summary>
internal static partial class NativeHeap
{
    // Names of the C library.
    private const int TrimThreshold = -1, OwnPiecesFrom = -3, MostHeaps = -8;

    private const int FreeBytesAtTheEnd = 1024 * 1024;

    // Drivers that paint on the processor take blocks of a little over 64 KB for every frame, and those must stay on the heap.
    private const int LargeBytes = 66 * 1024;

    // A page. Drivers keep the code of a shader in blocks of 32 KB, and in some smaller ones.
    private const int LastingBytes = 4 * 1024;

    // Each thread would get one of its own, and what is freed there serves no other. They rarely ask at the same time.
    private const int Heaps = 4;

    /// <summary>Large blocks go back to the system as soon as they are freed.</summary>
    /// <remarks>By itself the C library soon keeps them on its heap, where a small part that stays above them holds all their room.</remarks>
    public static void ReturnLargeBlocks()
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            _ = mallopt(OwnPiecesFrom, LargeBytes);
            _ = mallopt(TrimThreshold, FreeBytesAtTheEnd);
            _ = mallopt(MostHeaps, Heaps);
        }
        catch (EntryPointNotFoundException)
        {
            // Small C libraries have no such heap.
        }
    }

    /// <summary>While something is made that stays as long as the program, such as a shader, and large parts of which get pages of their own.</summary>
    /// <remarks>On the heap they would lie between what each screen takes and frees, and its holes could never be returned.</remarks>
    public static void KeepApart(bool isMade)
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            _ = mallopt(OwnPiecesFrom, isMade ? LastingBytes : LargeBytes);
        }
        catch (EntryPointNotFoundException)
        {
            // As above.
        }
    }

    /// <summary>Also what lies between blocks in use. Takes a few hundredths of a second.</summary>
    public static void ReturnFreed()
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            _ = malloc_trim(0);
        }
        catch (EntryPointNotFoundException)
        {
            // As above.
        }
    }

    [LibraryImport("libc")]
    private static partial int malloc_trim(nuint kept);

    [LibraryImport("libc")]
    private static partial int mallopt(int option, int value);
}
