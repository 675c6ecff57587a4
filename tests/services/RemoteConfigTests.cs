using Ostrel.Service;
using Xunit;

namespace Ostrel.Tests;

public sealed class RemoteConfigTests : IDisposable
{
    private readonly Stage _stage = new(draw: false);

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void The_first_variant_is_read_as_the_type_asked_for()
    {
        Paths.StreamingAssetsPath = Paths.PersistentDataPath;
        File.WriteAllText(Path.Combine(Paths.StreamingAssetsPath, "remote_config.json"), """
            {
              "delay": {"variants": [{"variant_value": 2.5}, {"variant_value": 9}]},
              "text": {"version": "1", "variants": [{"variant_weight": 1, "variant_value": "12"}]},
              "tree": {"variants": [{"variant_value": {"a": [1, true, null]}}]},
              "broken": 5
            }
            """);
        var config = RemoteConfig.Instance!;

        Assert.Equal((true, 2, 2.5f, true), (config.IsLoaded, config.GetValue<int>("delay"), config.GetValue<float>("delay"), config.GetValue<bool>("delay")));
        Assert.Equal(("12", 12, 0), (config.GetValue<string>("text"), config.GetValue<int>("text"), config.GetValue<int>("tree")));
        Assert.Equal([1L, true, null], (List<object?>)config.GetValue<Dictionary<string, object?>>("tree")!["a"]!);
        Assert.Equal((0, (string?)null), (config.GetValue<int>("broken"), config.GetValue<string>("missing")));
    }

    [Theory]
    [InlineData(null, 0)]
    [InlineData("{", 1)]
    [InlineData("[]", 1)]
    public void A_file_that_cannot_be_read_leaves_one_line(string? file, int lines)
    {
        Paths.StreamingAssetsPath = Paths.PersistentDataPath;
        var path = Path.Combine(Paths.StreamingAssetsPath, "remote_config.json");
        if (file != null)
            File.WriteAllText(path, file);
        using var log = new LogLines();
        Assert.False(RemoteConfig.Instance!.IsLoaded);
        Assert.Equal(lines, log.All.Count(line => line.Contains(path)));
    }
}
