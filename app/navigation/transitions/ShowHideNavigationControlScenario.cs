namespace Ostrel.NoctovaPro;

/// <summary>The row of tabs that lead back leaves through the upper edge, or comes back.</summary>
public sealed class ShowHideNavigationControlScenario : PictureScenario
{
    private const int FrameCount = 30;

    /// <param name="duration">Seconds.</param>
    public ShowHideNavigationControlScenario(bool isShow, float duration) : base(FrameCount, duration) => IsShow = isShow;

    public bool IsShow { get; }

    /// <summary>Points that it goes farther than its own height.</summary>
    public int HideOffset { get; set; }

    public override void UpdateZOrders(Control? from, Control? to) { }

    public override void UpdateRightBeforeAnimation(Control? from, Control? to) => PrepareAnimationParams(from, to);

    public override void PrepareAnimationParams(Control? from, Control? to)
    {
        ForgetMovements();
        if (NavigationControl is { } tabs)
            Move(0, FrameCount, tabs.BorderMax.Y, () => IsShow ? 0 : -tabs.DesignSize.Y - HideOffset, y => tabs.BorderMax = tabs.BorderMax with { Y = y });
    }

    public override void Update(float progress) => MoveAll(Time * progress);
}
