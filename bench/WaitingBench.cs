using System.Diagnostics;
using System.Text.Json.Nodes;
using Ostrel.Tests;

namespace Ostrel.Benches;

/// <summary>The process that reminds while the program is closed: its memory, its rest, and how soon a message stands. Takes a minute and a half.</summary>
internal static class WaitingBench
{
    private const int Many = 200;
    private const int UntilFirst = 80;

    public static void Run()
    {
        if (!OperatingSystem.IsLinux())
            return;
        using var stage = new Stage(draw: false);
        using var bus = new PrivateBus();
        using var desktop = new NoticeDesktop("body");
        var home = Folders.Persistent;
        var first = DateTime.UtcNow.AddSeconds(UntilFirst);
        var stored = Directory.CreateDirectory(Path.Combine(home, ".local", "share", "Tavoro")).FullName;
        File.WriteAllText(Path.Combine(stored, "local_notifications.json"), new JsonArray([.. Enumerable.Range(0, Many).Select(day => new JsonObject
        {
            ["id"] = day + 1,
            ["fireDateTicks"] = first.AddDays(day).Ticks,
            ["alertBody"] = "0:08, Greenwich",
            ["title"] = "Moonrise",
        })]).ToJsonString());

        var start = new ProcessStartInfo(Path.Combine(AppContext.BaseDirectory, "Tavoro"), [Background.KeptOption]);
        (start.Environment["HOME"], start.Environment["XDG_DATA_HOME"], start.Environment["XDG_CONFIG_HOME"]) = (home, "", "");
        using var process = Process.Start(start)!;
        Thread.Sleep(TimeSpan.FromSeconds(15));
        var used = process.TotalProcessorTime;
        Thread.Sleep(TimeSpan.FromMinutes(1));
        process.Refresh();
        Console.WriteLine($"  Memory {process.WorkingSet64 / 1e6:0} MB (limit 60), "
            + $"work {(process.TotalProcessorTime - used).TotalMilliseconds:0} ms in a minute");
        while (desktop.Shown.Count == 0)
            Thread.Sleep(1);
        Console.WriteLine($"  A message stands after {(DateTime.UtcNow - first).TotalSeconds:0.00} s (limit 1)");
        process.Kill();
        process.WaitForExit();
    }
}
