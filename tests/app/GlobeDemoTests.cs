using Xunit;

namespace Ostrel.Tests;

public class GlobeDemoTests
{
    [Fact]
    public void The_coming_Moon_is_always_there_and_gets_sharper_up_to_the_rays_of_Tycho()
    {
        Assert.SkipUnless(Folders.Locate("Moons/Main/Moon04.bundle") != null, "There are no pictures of globes yet.");
        using var stage = new Stage(1280, 400) { SkipsPictures = true };
        var load = Scenes.Load("Data");
        Assert.True(stage.StepUntil(() => load.IsDone));
        stage.Step(3);
        var moon = SceneObject.FindAny("Moon")!;
        var (renderer, loader) = (moon.Get<MeshRenderer>()!, moon.Get<LodResourceLoaderObject>()!);
        Assert.True(stage.StepUntil(() => renderer.Mesh != null));

        var widths = new List<int> { 0 };
        while (Clock.SinceScene < 12)
        {
            stage.Step(1, 0.05);
            Assert.True(stage.StepUntil(() => !loader.IsLoading, frame: 0));
            var width = renderer.SharedMaterial?.Texture("_MainTex")?.Width ?? 0;
            Assert.True(renderer.Mesh != null && width >= widths[^1]);
            if (width > widths[^1])
                widths.Add(width);
        }

        // While one is read the Moon comes nearer, so that a busy machine may leave out some.
        Assert.All(widths, static width => Assert.Contains(width, (int[])[0, 256, 512, 1024, 2048, 4096]));
        Assert.True(widths is [_, _, .., 4096]);
        Assert.InRange(moon.LocalScale.X * 2, 1950, 2000);

        // Tycho stands in the middle of the picture, with its dark halo round the bright floor and the bright rays beyond.
        using var picture = stage.Picture();
        Assert.InRange(Mean(picture, 1085, 174, 12) / Mean(picture, 1085, 174, 60), 1.02, 2);
    }

    private static double Mean(Texture picture, int x, int y, int radius)
    {
        var sum = 0;
        for (var i = 0; i < 4 * radius * radius; i++)
            sum += picture.Pixels()[((((y - radius + (i / (2 * radius))) * picture.Width) + x - radius + (i % (2 * radius))) * 4) + 1];
        return sum / (4.0 * radius * radius);
    }
}
