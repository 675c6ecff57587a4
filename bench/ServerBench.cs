/*
 * Lets a local test server answer two downloads, a page of changes and a set of satellite
 * elements, and records the longest frame while each arrives. Longest keeps stepping the stage
 * until a callback sets the flag that ends the wait. Everything is done twice with a new stage,
 * and Tell prints only the second round. A stretch of 500 frames without a download gives the
 * value to compare with.
 */
using System.Diagnostics;
using System.Text.Json.Nodes;
using Ostrel.Server;
using Ostrel.Service.Core;
using Ostrel.Sky.Data;

namespace Ostrel.Benches;

/// <summary>What frames notice of a page of changes and of fresh elements that arrive.</summary>
internal static class ServerBench
{
    public static void Run()
    {
        using var server = new TestServer();
        // The first round compiles.
        for (var round = 0; round < 2; round++)
        {
            using var stage = new Stage(draw: false);
            Dispatcher.Instance!.Ensure();
            // In this raw string with two dollar signs, single braces are JSON and double ones
            // insert the server's address. The file is in place before the downloads begin.
            File.WriteAllText(Path.Combine(Paths.PersistentDataPath, "edition.json"), $$"""{"mainEndpoint": "{{server.Address}}"}""");
            ServiceInitializer.RegisterInstance<IServiceStates>(new StatesProvider());
            var changes = new ChangesFeed();
            // The number has to agree with the 500 that the callback below waits for.
            for (var i = 0; i < 500; i++)
                changes.Add(new() { ["__typename"] = "Star", ["id"] = 900000 + i, ["name"] = $"Star {i}", ["ra"] = 1.5, ["dec"] = 2.5, ["magnitude"] = 6 });
            server.Data("GetSkyObjectsChangesFeed", variables => new() { ["skyObjectsChangesFeed"] = changes.Page(variables) });
            // The satellites' own present elements are sent back, so the answer has a realistic
            // size.
            var sets = Sky.SkyObjectsDB.Instance.GetSatellites(true).Select(one => new JsonObject
            {
                ["id"] = one.Id,
                ["elements"] = new JsonObject { ["tle1"] = one.Tle!.Value.Line1, ["tle2"] = one.Tle.Value.Line2 },
            }).ToList();
            server.Data("GetTleAndEphemeris", _ => new()
            {
                ["satellites"] = new JsonArray([.. sets.Select(set => set.DeepClone())]),
                ["dwarfs"] = new JsonArray(),
                ["asteroids"] = new JsonArray(),
                ["comets"] = new JsonArray(),
            });

            var frames = 0;
            // The counter is compared before it is raised, so exactly 500 frames are stepped.
            Tell(round, "Nothing arrives", Longest(stage, () => frames++ == 500));
            var isOver = false;
            SkyObjectsDataDownloader.Instance.DownloadAndSaveSkyObjectsChangesFeed((saved, _, feed) => isOver = saved && feed!.SkyObjectsChanges.Count == 500);
            Tell(round, "A page of 500 changes arrives", Longest(stage, () => isOver));
            // Without this reset the next wait would end before its first frame and tell zero.
            isOver = false;
            SkyObjectsDataDownloader.Instance.DownloadAndSaveTleAndEphemeris((saved, _, _) => isOver = saved);
            Tell(round, $"{sets.Count} element sets arrive", Longest(stage, () => isOver));
        }
    }

    private static void Tell(int round, string what, TimeSpan longest)
    {
        if (round > 0)
            Console.WriteLine($"  {what,-50} {longest.TotalMilliseconds,7:0.00} ms in the longest frame");
    }

    private static TimeSpan Longest(Stage stage, Func<bool> isOver)
    {
        var longest = TimeSpan.Zero;
        while (!isOver())
        {
            var start = Stopwatch.GetTimestamp();
            stage.Step();
            var took = Stopwatch.GetElapsedTime(start);
            longest = took > longest ? took : longest;
            // Leaves the processor to the threads that download; the pause lies outside the
            // measured frame.
            Thread.Sleep(1);
        }
        return longest;
    }
}
