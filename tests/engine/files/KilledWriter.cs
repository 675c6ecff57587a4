using System.Runtime.CompilerServices;

namespace Ostrel.Tests;

/// <summary>
/// What the child processes of <see cref="SavingTests"/> and <see cref="LogFileTests"/> do instead of running tests:
/// they write until they are killed.
/// </summary>
internal static class KilledWriter
{
    public const string Variable = "TAVORO_TEST_WRITER";
    public const string LogVariable = "TAVORO_TEST_LOGGER";
    public const int Length = 100_000;

#pragma warning disable CA2255 // Before the tests' own entry point is the only place from which this program can become another.
    [ModuleInitializer]
#pragma warning restore CA2255
    internal static void Run()
    {
        if (Environment.GetEnvironmentVariable(LogVariable) is { Length: > 0 } logFolder)
            WriteLog(logFolder);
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

    private static void WriteLog(string folder)
    {
        var log = new LogFile { Folder = folder };
        var output = Console.OpenStandardOutput();
        for (var i = 0; ; i++)
        {
            // More would put the file aside before a busy machine comes to the kill.
            if (i < 10)
            {
                log.Write(LogLevel.Info, $"before {i}", "");
                log.Write(LogLevel.Error, $"failure {i}", "");
            }
            output.WriteByte((byte)'.');
        }
    }
}
