using System.Diagnostics;
using System.Runtime.CompilerServices;
using Xunit;

namespace Ostrel.Tests;

/// <summary>A whole run needs a process of its own.</summary>
public class LastLineTests
{
    private const string Variable = "TAVORO_TEST_RUN";

    [Fact]
    public void The_last_line_of_the_log_says_what_ended_the_program_first()
    {
        var folder = Directory.CreateTempSubdirectory("tavoro-").FullName;
        try
        {
            var start = new ProcessStartInfo(Environment.ProcessPath!);
            (start.Environment[Variable], start.Environment["SDL_VIDEO_DRIVER"]) = (folder, "offscreen");
            using var child = Process.Start(start)!;
            child.WaitForExit();
            Assert.EndsWith("Ended by the menu", File.ReadLines(Path.Combine(folder, LogFile.Name)).Last());
        }
        finally
        {
            Directory.Delete(folder, true);
        }
    }

#pragma warning disable CA2255 // Before the tests' own entry point is the only place from which this program can become another.
    [ModuleInitializer]
#pragma warning restore CA2255
    internal static void Run()
    {
        if (Environment.GetEnvironmentVariable(Variable) is not { Length: > 0 } folder)
            return;
        Environment.Exit(Engine.Run(new()
        {
            ProfileFolder = folder,
            Prepare = static () =>
            {
                Engine.Quit("the menu");
                Engine.Quit("a signal");
            },
        }));
    }
}
