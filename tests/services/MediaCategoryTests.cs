/*
 * Lets MediaCategoryProvider collect a category page by page from a server whose handler cuts the
 * pages itself. The handler counts the requests and reads from the cursor it is sent; the test
 * waits for the finished list and checks that it is complete and told once.
 */
using System.Text.Json.Nodes;
using Ostrel.Server;
using Ostrel.Service.Core;
using Ostrel.Service.Media;
using Xunit;

namespace Ostrel.Tests;

public sealed class MediaCategoryTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);
    /// <summary>
    /// Answers are not to be stored, so each page needs a request that the counter sees.
    /// </summary>
    private readonly TestServer _server = new() { CacheControl = "no-store" };

    public void Dispose()
    {
        _stage.Dispose();
        _server.Dispose();
    }

    /// <param name="there">How many films the server really has.</param>
    /// <param name="told">How many it says it has.</param>
    [Theory]
    [InlineData(45, 45, 3)]
    [InlineData(40, 45, 3)]
    [InlineData(0, 0, 1)]
    public void All_pages_come_one_after_the_other_and_are_told_once(int there, int told, int requests)
    {
        Dispatcher.Instance!.Ensure();
        File.WriteAllText(Path.Combine(Paths.PersistentDataPath, "edition.json"), $$"""{"mainEndpoint": "{{_server.Address}}"}""");
        var asked = 0;
        _server.Data("mediaCategory", variables =>
        {
            asked++;
            // The first request brings no cursor and begins at 0. A film's cursor is its index
            // plus one, which is where the next page begins. With 40 films and a cursor of 40 the
            // page is empty, though the total still says 45.
            var after = (int?)variables!["after"] ?? 0;
            return new()
            {
                ["mediaCategory"] = new JsonObject
                {
                    ["id"] = variables["id"]!.DeepClone(),
                    ["mediaItems"] = new JsonObject
                    {
                        ["totalCount"] = told,
                        ["edges"] = new JsonArray([.. Enumerable.Range(after, Math.Min((int)variables["first"]!, there - after))
                            .Select(i => new JsonObject { ["cursor"] = i + 1, ["node"] = new JsonObject { ["id"] = $"film {i}" } })]),
                    },
                },
            };
        });
        var got = new List<MediaCategory>();
        using var provider = new MediaCategoryProvider(new StatesProvider(), "moon");
        provider.MediaCategoryUpdated += got.Add;
        provider.FillAllMediaCategory();
        Assert.True(_stage.StepUntil(() => got.Count > 0));
        // Five more frames give a second, unwanted report the time to show itself.
        _stage.Step(5);
        // The handler may run on another thread, hence the volatile read.
        Assert.Equal((1, there, "moon", requests), (got.Count, got[0].MediaItemsList.Count, got[0].Id, Volatile.Read(ref asked)));
    }
}
