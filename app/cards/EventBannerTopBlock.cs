using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>What takes part in an event, as tags, and when it happens.</summary>
public sealed class EventBannerTopBlock : Control
{
    private string? _prevModeTag;

    // From the template.
    public TagList tagList { get; set; } = null!;
    public Control tagListItem { get; set; } = null!;
    public AppearanceControl appearanceTimeItem { get; set; } = null!;
    public PromoButtonControl adButton { get; set; } = null!;

    public event TagClickedEventHandler? TagClicked;
    public event MoreClickedEventHandler? MoreClicked;
    public EventTimeClickedHandler? EventTimeClicked { get; set; }
    public EventTimeClickedHandler? EventTimeLongPressed { get; set; }

    public bool IsShown
    {
        get => tagListItem.SceneObject.Active && appearanceTimeItem.SceneObject.Active;
        set => tagListItem.SceneObject.Active = appearanceTimeItem.SceneObject.Active = adButton.IsShown = value;
    }

    /// <summary>Points.</summary>
    public float Height => TagsHeight + appearanceTimeItem.Height + adButton.Height + BottomSpace;

    /// <summary>Points below the times.</summary>
    public float BottomSpace { get; set; }

    // Without tags their upper space stays.
    private float TagsHeight => Math.Max(tagList.Height, tagList.ySpace) + tagList.BorderMin.Y + tagList.BorderMax.Y;

    public void Init(IEventInfoProvider provider, SkyParams localParam)
    {
        tagList.Init(provider.RelatedObjectsTitle);
        appearanceTimeItem.InitTimeText(provider, localParam);
        adButton.Init(provider.CurrentEvent);
        _prevModeTag = Styles.Instance.CurrentModeTag;
    }

    /// <summary>The times hold colours: in another mode they are written anew.</summary>
    public void CheckStylesMod(IEventInfoProvider provider, SkyParams param)
    {
        if (_prevModeTag != Styles.Instance.CurrentModeTag)
            appearanceTimeItem.InitTimeText(provider, param);
        _prevModeTag = Styles.Instance.CurrentModeTag;
    }

    public override void OnLayout()
    {
        base.OnLayout();
        tagListItem.DesignSize = tagListItem.DesignSize with { Y = TagsHeight };
        appearanceTimeItem.BorderMax = appearanceTimeItem.BorderMax with { Y = TagsHeight };
        adButton.BorderMax = adButton.BorderMax with { Y = TagsHeight + appearanceTimeItem.Height };
        DesignSize = DesignSize with { Y = Height };
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        tagList.TagClicked += (list, index, tag) => TagClicked?.Invoke(list, index, tag);
        tagList.MoreClicked += list => MoreClicked?.Invoke(list);
        appearanceTimeItem.EventTimeClicked = (e, param) => EventTimeClicked?.Invoke(e, param);
        appearanceTimeItem.EventTimeLongPressed = (e, param) => EventTimeLongPressed?.Invoke(e, param);
    }
}
