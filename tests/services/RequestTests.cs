/*
 * Checks that requests without a reachable server report through their callbacks in a later frame,
 * in the order they were made, and not during the call itself.
 */
using Ostrel.Network;
using Ostrel.Service.Core;
using Ostrel.Service.Core.GraphQL;
using Xunit;

namespace Ostrel.Tests;

public class RequestTests
{
    [Fact]
    public void Without_a_server_everything_fails_in_a_later_frame()
    {
        using var stage = new Stage(draw: false);
        Dispatcher.Instance!.Ensure();
        var answers = new List<string>();
        QueryPool.Post(new QueryRequest("Stars", "query Stars", (tag, status, json) => answers.Add($"{tag} {status} {json}")), null, new BaseServiceStates());
        DownloadFile.Load("https://example.invalid/a", Path.Combine(Folders.Cache, "a"), status => answers.Add(status.ToString()));
        // LoadWithCheck finds this file, though empty, and answers NotModified where Load has to
        // answer LoadingError.
        File.WriteAllText(Path.Combine(Folders.Cache, "b"), "");
        DownloadFile.LoadWithCheck("https://example.invalid/b", Path.Combine(Folders.Cache, "b"), status => answers.Add(status.ToString()));
        Assert.Empty(answers);
        stage.Step(2);
        Assert.Equal(["Stars ConnectionError ", "LoadingError", "NotModified"], answers);
    }
}
