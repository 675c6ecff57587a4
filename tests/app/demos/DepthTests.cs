using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The scene of what has depth, with the models that the build makes.</summary>
public sealed class DepthTests : IDisposable
{
    private readonly Stage _stage = new(640, 400);
    private readonly DepthView _view;

    public DepthTests()
    {
        Scenes.Load("Depth");
        _stage.StepUntil(() => SceneObject.FindAny<DepthView>()?.Sample != null);
        _view = SceneObject.FindAny<DepthView>()!;
    }

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Galaxies_lie_as_in_the_sky_and_clusters_are_as_dense()
    {
        // Its long axis runs from the upper left to the lower right, as on every photograph with north on top.
        ShowModel("Galaxies", "Sb");
        var (along, across) = (Light(-0.1f, 0.14f) + Light(0.1f, -0.14f), Light(0.14f, 0.1f) + Light(-0.14f, -0.1f));
        Assert.True(along > 0.2f && across < 0.1f * along, $"{along} along, {across} across");

        // Seen from above it is as broad as it is long, and red by night.
        _view.Sample.Turn(new(0, 1.2f));
        _stage.Step(2);
        Save("galaxy-turned");
        var turned = Light(-0.14f, -0.1f) + Light(0.14f, 0.1f);
        Assert.True(turned > 3 * across, $"{turned} after {across}");
        Styles.Instance.CurrentModeTag = "night_landscape";
        _stage.Step(5);
        Save("galaxy-by-night");
        using (var night = _stage.Picture())
            Assert.True(night.Sample(new(0.5f, 0.5f)) is { R: > 0.2f, G: < 0.02f });
        Styles.Instance.CurrentModeTag = "day_landscape";
        _stage.Step(5);

        ShowModel("Galaxies", "E1");
        var around = Enumerable.Range(0, 8).Select(i => Light(0.08f * MathF.Cos(i * MathF.PI / 4), 0.08f * MathF.Sin(i * MathF.PI / 4))).ToList();
        Assert.True(around.Min() > 0.5f * around.Max() && around.Min() > 0.05f, string.Join(' ', around));

        ShowModel("Clusters", "1");
        var dense = Light(0, 0) / Light(0.1f, 0.1f);
        ShowModel("Clusters", "11");
        var loose = Light(0, 0) / Light(0.1f, 0.1f);
        Assert.True(dense > 2 * loose, $"{dense} against {loose}");
    }

    [Fact]
    public void A_nebula_opens_in_two_seconds_and_has_another_side()
    {
        // On slow devices it stays a picture.
        SceneObject.FindAny<DeviceFPSQuality>()!.TestQuality = 10;
        Show("Nebulae", "M 42");
        var nebula = (TomographySceneObject)((DeepSkySample)_view.Sample).Drawing!;
        Assert.True(_stage.StepUntil(() => nebula.InfoBodyRenderer!.SceneObject.Active));

        // Without a graphics card each picture of its body takes a quarter of a second.
        _stage.SkipsPictures = true;
        _stage.Step(125);
        Assert.Equal(0, nebula.MeshRenderer!.Material!.Color("_Color").A);
        Assert.True(Light(0, 0) > 0.2f, $"{Light(0, 0)}");
        Assert.True(Light(0.45f, 0) < 0.01f, $"{Light(0.45f, 0)}");
        var before = Row();
        Save("nebula-front");
        _view.Sample.Turn(new(1, 0));
        _stage.Step(2);
        Save("nebula-side");
        Assert.True(Row().Zip(before, (one, other) => Math.Abs(one - other)).Max() > 0.05f);

        float[] Row() => [.. Enumerable.Range(-5, 11).Select(i => Light(0.05f * i, 0))];
    }

    [Fact]
    public void Glass_is_drawn_from_the_farthest_pane_to_the_nearest()
    {
        Show("Glass", "Still");
        var panes = ((GlassSample)_view.Sample).Panes;
        for (var turn = 0; turn < 4; turn++)
        {
            _stage.Step(2);
            Assert.Equal(panes.OrderByDescending(pane => pane.SceneObject.Position.Length()), panes.OrderBy(pane => pane.Place));
            _view.Sample.Turn(new(1.5f, 0));
        }
    }

    private void ShowModel(string kind, string choice)
    {
        Show(kind, choice);
        Assert.True(_stage.StepUntil(() => ((DeepSkySample)_view.Sample).Drawing!.BodyOpacity >= 1));
        _stage.Step(2);
        Save($"{kind}-{choice}");
    }

    private void Show(string kind, string choice)
    {
        Choose(_view.Kinds, kind);
        Choose(_view.Choices, choice);

        static void Choose(ChoiceRow row, string name) => row.Buttons.Single(button => button.SceneObject.Name == name).OnButtonClick!(null!);
    }

    /// <summary>The mean round a place, in heights of the window from its middle.</summary>
    private float Light(float x, float y)
    {
        using var picture = _stage.Picture();
        return Enumerable.Range(0, 100).Average(i =>
            picture.Sample(new(0.5f + ((x + (0.006f * ((i % 10) - 5))) * 400 / 640), 0.5f + y + (0.006f * ((i / 10) - 5)))) is var color
                ? (color.R + color.G + color.B) / 3 : 0);
    }

    /// <summary>Keeps the picture where the variable PICTURES says, for people to look at.</summary>
    private void Save(string name)
    {
        if (Environment.GetEnvironmentVariable("PICTURES") is not { } folder)
            return;
        using var picture = _stage.Picture();
        File.WriteAllBytes(Path.Combine(folder, name + ".png"), picture.Encode(PictureFormat.Png));
    }
}
