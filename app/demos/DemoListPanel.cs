/*
 * Shows 200 numbered rows in one half of a landscape window, or across all of a portrait one, and
 * a row opens a new DemoPage. SetState puts the list where its state left it, and OnLayout writes
 * the scroll position back to that state, so coming back with the same state restores the place.
 */
using System.Globalization;

namespace Ostrel.NoctovaPro;

/// <summary>A screen with a long list; a tap on a row opens a page.</summary>
internal sealed class DemoListPanel : Control, INavigationPanel
{
    public const float TitleHeight = 96;

    private DemoListPanelState? _state;

    public Control Side { get; set; } = null!;
    public DemoRows Rows { get; set; } = null!;

    public Control RootControl => this;
    public bool CanBeMinimized => true;
    public bool IsMinimized { get; set; }

    public void SetState(IPanelState state, Action ready)
    {
        _state = state as DemoListPanelState;
        Rows.maxInset = InterfaceScript.ListInset;
        // Without a DemoListPanelState the list starts at the top.
        Rows.ScrollToPos(_state?.Offset ?? 0, animated: false, discrete: false);
        ready();
    }

    public override void OnLayout()
    {
        // In a window 1000 wide, half is 500: with the interface on the left, Side gets borders 0
        // and 500.
        var half = Device.IsPortrait ? 0 : Size(inPoints: true).X / 2;
        var isLeft = AnimationScenarioHelper.IsInterfaceLeft;
        (Side.BorderMin, Side.BorderMax) = (new(isLeft ? 0 : half, 0), new(isLeft ? half : 0, 0));
        _state?.Offset = Rows.scrollPosition;
    }

    internal sealed class DemoRows : ListControl
    {
        public override int ItemCount(int section) => 200;
        public override float GetItemSpace(int section, int index) => 50;

        public override Control? CreateItem(int section, int index)
        {
            var row = TemplateParts.Create<ListItem>("Templates/Interface/ListRow", SceneObject, it => it.FloatingItemHeight = false);
            row?.Title = string.Create(CultureInfo.InvariantCulture, $"Row {index + 1}");
            row?.OnButtonClick = _ => ServiceInitializer.Instance<NavigationManager>()?.Open(new DemoPageState(NavigationSource.Item));
            return row;
        }
    }
}
