using System.Runtime.CompilerServices;

namespace Ostrel.Tests;

/// <summary>What the child process of <see cref="SavingTests"/> does instead of running tests: it writes until it is killed.</summary>
internal static class KilledWriter
{
    public const string Variable = "TAVORO_TEST_WRITER";
    public const int Length = 100_000;

#pragma warning disable CA2255 // Before the tests' own entry point is the only place from which this program can become another.
    [ModuleInitializer]
#pragma warning restore CA2255
    internal static void Run()
    {
        if (Environment.GetEnvironmentVariable(Variable) is not { Length: > 0 } folder)
            return;
        Folders.UseProfile(folder);
        var output = Console.OpenStandardOutput();
        for (var i = 0; ; i++)
        {
            AtomicFile.Write(Path.Combine(folder, "letters"), new string((char)('a' + i % 26), Length));
            Preferences.Set("first", i);
            Preferences.Set("filler", new string('x', i % 2 * 20_000));
            Preferences.Set("last", i);
            Preferences.Save();
            output.WriteByte((byte)'.');
        }
    }
}
