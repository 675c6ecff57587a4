using System.Numerics;
using Ostrel.NoctovaPro;
using Ostrel.Sky;

namespace Ostrel.Tests;

/// <summary>The scene "Lists" on an evening over Greenwich.</summary>
internal sealed class ListStage : IDisposable
{
    /// <summary>12 January 2025, 20:20 UTC.</summary>
    public static readonly DateTime Evening = new(2025, 1, 12, 20, 20, 0, DateTimeKind.Utc);

    public ListStage(int width = 1280, int height = 800, bool draw = false, DateTime? utc = null)
    {
        Stage = new(width, height, draw: draw) { SkipsPictures = true };
        WallClock.Utc = utc ?? Evening;
        var load = Scenes.Load("Lists");
        Stage.StepUntil(() => load.IsDone);
        Stage.Step(3);
        Stage.Sorted();
        Pages = SceneObject.FindAny<ListsDemoPages>()!;
    }

    public Stage Stage { get; }
    public ListsDemoPages Pages { get; }

    public SkyParams Now => ServiceInitializer.Instance<ISkyCore>()!.SkyParamsProvider().Now;

    /// <summary>What the rows have asked for last.</summary>
    public string Asked => Pages.List.Asked;

    /// <summary>Pixels from the lower left corner.</summary>
    public static Vector2 Middle(Control control) => control.PixelPosition + (new Vector2(Screen.Width, Screen.Height) / 2);

    public void Click(Control control)
    {
        var at = Middle(control);
        Stage.Click(at.X, at.Y);
        Stage.Sorted();
        Stage.Step();
    }

    /// <summary>A click with a hand that isn't steady.</summary>
    public void Tremble(Control control)
    {
        var at = Middle(control);
        Stage.Drag(at, at + new Vector2(3, 1), 0.1);
        Stage.Step(30);
    }

    public void Sort(string tab)
    {
        Pages.List.SortingClick(tab);
        Stage.Sorted();
        Stage.Step(2);
    }

    /// <summary>Of a list without sections, in view or not.</summary>
    public string TitleAt(int index)
    {
        Pages.List.ScrollToItem(0, index, animated: false);
        Stage.Step(2);
        return ((ObjectCell)Pages.List.GetItem(0, index)!).TextsControl!.NameText.Text;
    }

    /// <summary>The row of an object that is in view.</summary>
    public ObjectCell Row(string title) => Rows().First(row => row.TextsControl!.NameText.Text == title);

    /// <summary>Those in view, from top to bottom.</summary>
    public IEnumerable<ObjectCell> Rows() => Pages.List.VisibleItems.OrderBy(row => row.Key).Select(row => row.Value).OfType<ObjectCell>();

    /// <summary>Keeps the picture where the variable PICTURES says, for people to look at.</summary>
    public void Save(string name)
    {
        if (Environment.GetEnvironmentVariable("PICTURES") is { } folder)
            File.WriteAllBytes(Path.Combine(folder, name + ".png"), Stage.Picture().Encode(PictureFormat.Png));
    }

    public void Dispose() => Stage.Dispose();
}
