using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>What takes part in an event, as tags, and when it happens.</summary>
public sealed class EventBannerTopBlock : Control
{
    private string? _prevModeTag;

    // From the template.
    public TagList TagList { get; set; } = null!;
    public Control TagListItem { get; set; } = null!;
    public AppearanceControl AppearanceTimeItem { get; set; } = null!;
    public PromoButtonControl AdButton { get; set; } = null!;

    public event TagClickedEventHandler? TagClicked;
    public event MoreClickedEventHandler? MoreClicked;
    public EventTimeClickedHandler? EventTimeClicked { get; set; }
    public EventTimeClickedHandler? EventTimeLongPressed { get; set; }

    public bool IsShown
    {
        get => TagListItem.SceneObject.Active && AppearanceTimeItem.SceneObject.Active;
        set => TagListItem.SceneObject.Active = AppearanceTimeItem.SceneObject.Active = AdButton.IsShown = value;
    }

    /// <summary>Points.</summary>
    public float Height => TagsHeight + AppearanceTimeItem.Height + AdButton.Height + BottomSpace;

    /// <summary>Points below the times.</summary>
    public float BottomSpace { get; set; }

    // Without tags their upper space stays.
    private float TagsHeight => Math.Max(TagList.Height, TagList.YSpace) + TagList.BorderMin.Y + TagList.BorderMax.Y;

    public void Init(IEventInfoProvider provider, SkyParams localParam)
    {
        TagList.Init(provider.RelatedObjectsTitle);
        AppearanceTimeItem.InitTimeText(provider, localParam);
        AdButton.Init(provider.CurrentEvent);
        _prevModeTag = Styles.Instance.CurrentModeTag;
    }

    /// <summary>The times hold colours: in another mode they are written anew.</summary>
    public void CheckStylesMod(IEventInfoProvider provider, SkyParams param)
    {
        if (_prevModeTag != Styles.Instance.CurrentModeTag)
            AppearanceTimeItem.InitTimeText(provider, param);
        _prevModeTag = Styles.Instance.CurrentModeTag;
    }

    public override void OnLayout()
    {
        base.OnLayout();
        TagListItem.DesignSize = TagListItem.DesignSize with { Y = TagsHeight };
        AppearanceTimeItem.BorderMax = AppearanceTimeItem.BorderMax with { Y = TagsHeight };
        AdButton.BorderMax = AdButton.BorderMax with { Y = TagsHeight + AppearanceTimeItem.Height };
        DesignSize = DesignSize with { Y = Height };
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        TagList.TagClicked += (list, index, tag) => TagClicked?.Invoke(list, index, tag);
        TagList.MoreClicked += list => MoreClicked?.Invoke(list);
        AppearanceTimeItem.EventTimeClicked = (e, param) => EventTimeClicked?.Invoke(e, param);
        AppearanceTimeItem.EventTimeLongPressed = (e, param) => EventTimeLongPressed?.Invoke(e, param);
    }
}
