using Ostrel.Sky;

namespace Ostrel.Tests;

/// <summary>The scene "Lists" on an evening over Greenwich.</summary>
internal sealed class ListStage : IDisposable
{
    /// <summary>12 January 2025, 20:20 UTC.</summary>
    public static readonly DateTime Evening = new(2025, 1, 12, 20, 20, 0, DateTimeKind.Utc);

    public ListStage(int width = 1280, int height = 800, bool draw = false, DateTime? utc = null)
    {
        Stage = new(width, height, draw: draw);
        WallClock.Utc = utc ?? Evening;
        var load = Scenes.Load("Lists");
        Stage.StepUntil(() => load.IsDone);
        Stage.Step(3);
        Pages = SceneObject.FindAny<ListsDemoPages>()!;
    }

    public Stage Stage { get; }
    public ListsDemoPages Pages { get; }

    /// <summary>Keeps the picture where the variable PICTURES says, for people to look at.</summary>
    public void Save(string name)
    {
        if (Environment.GetEnvironmentVariable("PICTURES") is { } folder)
            File.WriteAllBytes(Path.Combine(folder, name + ".png"), Stage.Picture().Encode(PictureFormat.Png));
    }

    public void Dispose() => Stage.Dispose();
}
