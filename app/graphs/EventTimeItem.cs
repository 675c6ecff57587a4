using Ostrel.NoctovaPro.Settings;

namespace Ostrel.NoctovaPro;

/// <summary>A moment on the time axis of a graph: its hour, which can be tapped, over a thin line.</summary>
public sealed partial class EventTimeItem : Control
{
    /// <summary>Both set in the template.</summary>
    public SpriteText? Label { get; set; }
    public Sprite? ThinLineV { get; set; }

    public event Action<EventTimeItem, OpenHrefEventsArg>? OpenHref;
    public event Action<EventTimeItem, OpenHrefEventsArg>? PressHref;
    public event Action<EventTimeItem, OpenHrefEventsArg>? DownHref;

    public double Jd { get; set; }

    /// <summary>The curve's value at that moment.</summary>
    public double ValueFromJd { get; set; }

    /// <summary>Points by which the hour stands beside its moment.</summary>
    public float LabelOffset => Label == null ? 0 : (Label.BorderMin.X / 2) - (Label.BorderMax.X / 2);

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

    public void ReturnToPool(List<EventTimeItem> items, Queue<EventTimeItem> itemsPool)
    {
        SceneObject.Active = false;
        items.Remove(this);
        itemsPool.Enqueue(this);
    }

    /// <summary>Gives the link, chosen or not, a colour of the style sheet.</summary>
    public void SetColorByTag(string colorTag)
    {
        if (Label?.SceneObject.Get<HrefAnalyzer>() is { } links)
            links.Normal = links.Selected = colorTag;
        UIUtils.ChangeStyleRecursively(SceneObject, Styles.Instance.ColorByKey, Styles.Instance.FontSizeByKey);
    }

    private void Open(SpriteText text, OpenHrefEventsArg args) => OpenHref?.Invoke(this, args);

    private void Press(SpriteText text, OpenHrefEventsArg args)
    {
        PressHref?.Invoke(this, args);
        FeedbackController.Feedback(FeedbackSources.TimeLongPress);
    }

    private void Down(SpriteText text, OpenHrefEventsArg args)
    {
        DownHref?.Invoke(this, args);
        FeedbackEngine.Prepare();
    }
}
