using System.Globalization;

namespace Ostrel.NoctovaPro;

/// <summary>A screen with a title, a text and buttons that lead on. In a wide window its contents stand beside the title.</summary>
internal sealed class DemoPage : Control, INavigationPanel
{
    private const float TitleHeight = 280;

    private static int _count;

    public Control Side { get; set; } = null!;
    public Control Content { get; set; } = null!;
    public SpriteText Title { get; set; } = null!;

    public Control RootControl => this;
    public bool CanBeMinimized => true;
    public bool IsMinimized { get; set; }

    public void SetState(IPanelState state, Action ready)
    {
        var page = state as DemoPageState;
        if (page is { Number: 0 })
            page.Number = ++_count;
        Title.Text = string.Create(CultureInfo.InvariantCulture, $"Page {page?.Number}");
        ready();
    }

    public override void OnLayout()
    {
        // The half with the controls, and the other one.
        var half = Device.IsPortrait ? 0 : Size(inPoints: true).X / 2;
        var isLeft = AnimationScenarioHelper.IsInterfaceLeft;
        (Side.BorderMin, Side.BorderMax) = (new(isLeft ? 0 : half, Device.IsPortrait ? Size(inPoints: true).Y - TitleHeight : 0), new(isLeft ? half : 0, 0));
        (Content.BorderMin, Content.BorderMax) = (new(isLeft ? half : 0, 0), new(isLeft ? 0 : half, Device.IsPortrait ? TitleHeight : 0));
    }
}
