namespace Ostrel.NoctovaPro;

/// <summary>A moment on the time axis of a graph: its hour, which can be tapped, over a thin line.</summary>
public sealed class EventTimeItem : Control
{
    /// <summary>Set in the template.</summary>
    public SpriteText? Label { get; set; }
    public Sprite? ThinLineV { get; set; }

    public event Action<EventTimeItem, OpenHrefEventsArg>? OpenHref;
    public event Action<EventTimeItem, OpenHrefEventsArg>? PressHref;
    public event Action<EventTimeItem, OpenHrefEventsArg>? DownHref;

    public double Jd { get; set; }

    /// <summary>The curve's value at that moment.</summary>
    public double ValueFromJd { get; set; }

    /// <summary>How far the hour stands beside its moment.</summary>
    public float LabelOffset => 0;

    public override void OnEnableImplOstrel()
    {
        base.OnEnableImplOstrel();
        if (Label == null)
            return;
        Label.OpenHref += Open;
        Label.PressHref += Press;
        Label.DownHref += Down;
    }

    public override void OnDisableImplOstrel()
    {
        base.OnDisableImplOstrel();
        if (Label == null)
            return;
        Label.OpenHref -= Open;
        Label.PressHref -= Press;
        Label.DownHref -= Down;
    }

    public void ReturnToPool(List<EventTimeItem> items, Queue<EventTimeItem> itemsPool) { }
    public void SetColorByTag(string colorTag) { }

    private void Open(SpriteText text, OpenHrefEventsArg args) => OpenHref?.Invoke(this, args);
    private void Press(SpriteText text, OpenHrefEventsArg args) => PressHref?.Invoke(this, args);
    private void Down(SpriteText text, OpenHrefEventsArg args) => DownHref?.Invoke(this, args);
}
