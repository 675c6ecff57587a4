using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;
using Ostrel.NoctovaPro;
using Ostrel.NoctovaPro.Core;
using Ostrel.Sky;
using Xunit;

namespace Ostrel.Tests;

/// <summary>The whole program at Greenwich, with tonight's list opened by a click.</summary>
internal sealed class TonightScreen : IDisposable
{
    public static readonly Location Greenwich = new(2648000, "Greenwich", null, "Europe/London", "GB", 51.48, 0, 50);

    /// <param name="services">May replace services before the list asks for them.</param>
    public TonightScreen(string utc = "2026-12-23 12:00", int width = 1280, int height = 800,
        string? server = null, Location? place = null, Action? services = null)
    {
        // Panels stand before a picture of the sky.
        Stage = new(width, height) { IsBlind = true };
        WallClock.Utc = DateTime.Parse(utc, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal);
        if (server != null)
            File.WriteAllText(Path.Combine(Folders.Persistent, "edition.json"),
                $$"""{"serverURL": "{{server}}", "mainEndpoint": "{{server}}", "weatherEndpoint": "{{server}}"}""");
        UsualStart.Load();
        Assert.True(Stage.StepUntil(() => Scenes.Loaded.Count == 2 && SkyCoreBase.Viewer != null, 20));
        Stage.Step(5);
        Sky.LocationProvider.CurrentLocation = place ?? Greenwich;
        services?.Invoke();
        Open();
    }

    public Stage Stage { get; }
    public VisibleTonightView Panel { get; private set; } = null!;
    public VisibleTonightList List => Panel.VisibleTonightList;
    public SkyObject? Selected => ServiceInitializer.Instance<ISelector>()?.Selection?.SelectedObject;
    public ISkyCore Sky => ServiceInitializer.Instance<ISkyCore>()!;
    public NavigationManager Navigation => ServiceInitializer.Instance<NavigationManager>()!;

    /// <summary>What the list shows in its order, by name and kind.</summary>
    public IEnumerable<string> Rows => Read(static (name, _) => name.Text);

    /// <summary>The same with the times.</summary>
    public string[] Hours() => [.. Read(static (name, hours) => $"{name.Text} {Regex.Replace(hours.Text, "<[^>]*>", "")}")];

    public void Open()
    {
        Click(SceneObject.FindAny<MainButtonsBar>()!.VisibleTonightButton);
        Settle();
        Panel = Assert.IsType<VisibleTonightView>(Navigation.TopPanel);
    }

    /// <summary>Until the panel stands and has its answer.</summary>
    public void Settle()
    {
        Stage.Step(10);
        Assert.True(Stage.StepUntil(() => !Navigation.IsTransitInProgress
            && Navigation.TopPanel is not (VisibleTonightView { TickDisk.IsRunning: true } or VisibleTonightView { VisibleTonightList.IsSorting: true })),
            "It never comes to rest.");
        Stage.Step(30);
    }

    public void Click(Control control)
    {
        var at = control.ScreenMiddle;
        Stage.Click(at.X, at.Y);
        Stage.Step();
    }

    /// <param name="tab">Of the order, as the panel's state keeps it.</param>
    public void Sort(string tab)
    {
        Click(List.SortingTab!.Elements[tab]);
        Settle();
    }

    public void Drag(Control control, Vector2 way) => Stage.Drag(control.ScreenMiddle, control.ScreenMiddle + way, 0.3);

    /// <summary>Brings the row of an object into view, however many events stand before it.</summary>
    public void ScrollTo(string name)
    {
        var (section, index) = (0, Rows.TakeWhile(row => row != name).Count());
        for (; index >= List.ItemCount(section); section++)
            index -= List.ItemCount(section);
        List.ScrollToItem(section, index, animated: false);
        Stage.Step(3);
    }

    /// <summary>The row of an object that is in view.</summary>
    public ObjectCell Row(string name) => List.VisibleItems.Values.OfType<ObjectCell>().First(row => row.TextsControl!.NameText.Text == name);

    /// <summary>Keeps the picture where the variable PICTURES says, for people to look at.</summary>
    public void Save(string name)
    {
        Stage.Step(3);
        if (Environment.GetEnvironmentVariable("PICTURES") is { } folder)
            File.WriteAllBytes(Path.Combine(folder, name + ".png"), Stage.Picture().Encode(PictureFormat.Png));
    }

    public void Dispose() => Stage.Dispose();

    private IEnumerable<string> Read(Func<SpriteText, SpriteText, string> text) => Enumerable.Range(0, List.SectionCount())
        .SelectMany(section => Enumerable.Range(0, List.ItemCount(section)).Select(index => List.CreateItem(section, index))).Select(row =>
    {
        row?.Layout(List);
        var read = row switch
        {
            ObjectCell { TextsControl: { } its } => text(its.NameText, its.DatePhraseText),
            EventCell { TextsControl: { } its } => text(its.NameText, its.DatePhraseText),
            _ => "",
        };
        row?.SceneObject.Destroy();
        return read;
    });
}
