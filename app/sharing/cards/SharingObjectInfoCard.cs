using Ostrel.Sky;
using Ostrel.Sky.Media;

namespace Ostrel.NoctovaPro;

/// <summary>An object of the sky, for others: its figures, a graph, its passes and events, or its way through space.</summary>
public sealed class SharingObjectInfoCard : SharingInfoCard
{
    private const int DEFAULT_GLASS_SIZE = 348;

    private ObjectInfoProvider? _objectInfoProvider;
    private SharingObjectInfoCardState? _state;

    // From the template.
    public SpriteText subtitle { get; set; } = null!;
    public ObjectInfoCell objectInfo { get; set; } = null!;

    public override void SetState(IPanelState panelState, bool isPreview)
    {
        if (panelState is not SharingObjectInfoCardState state)
            return;
        _state = state;
        state.Params = Filled(state.Params);
        Begin(state, isPreview);
        _objectInfoProvider = new ObjectInfoProvider(state.Object);
        SetTitle(state, _objectInfoProvider.Title);
        subtitle.Text = state.SharingSubtitle ?? "";
        subtitle.SceneObject.Active = subtitle.Text.Length > 0;
        SetGlass(state.TabName, DEFAULT_GLASS_SIZE);
        SetContent(state, _objectInfoProvider);
        RequestPicture(_objectInfoProvider);
        OnContentReady();
    }

    protected override void OnDestroy()
    {
        _objectInfoProvider?.Dispose();
        base.OnDestroy();
    }

    protected override void Arrange()
    {
        AdjustTitle(title, DefaultFrameSize, expectedTitleHeight);
        var height = (int)title.DesignSize.Y;
        if (IsLongText(title, expectedTitleHeight / 2f))
            ShiftGlass(height / 2);
        var top = TitleTop;
        title.BorderMax = title.BorderMax with { Y = top };
        top += height + offset;
        if (subtitle.IsRunning)
        {
            subtitle.BorderMax = subtitle.BorderMax with { Y = top - offset };
            top += subtitle.DesignSize.Y;
        }

        topBarControl.BorderMax = topBarControl.BorderMax with { Y = top };
        content.BorderMax = content.BorderMax with { Y = top + TopBarHeight + offset };
    }

    private void SetContent(SharingObjectInfoCardState state, ObjectInfoProvider provider)
    {
        SetLocation(state.Params);
        SetTime(DateTimeFormatterStyle.Long, DateTimeFormatterStyle.Short, state.Params);
        ShiftGlass((int)TopBarHeight);
        if (state.SharingType != SharingTypes.ObjectInfo)
            return;
        objectInfo.SceneObject.Active = true;
        if (objectInfo.Init(provider, state.Params))
            ShiftGlass(-(int)(objectInfo.DesignSize.Y / 2));
    }

    private void RequestPicture(ObjectInfoProvider provider) => provider.RequestMedia((type, media) =>
    {
        if (type == SkyObjectMediaType.InfoCard && media.Count > 0 && !ImageIsReady && this.IsAlive())
            InitializePrimaryPictures(media[0]);
    }, null, _ => NobodyHasOne());

    private void NobodyHasOne()
    {
        if (this.IsAlive() && !specificBackgroundPicture.SceneObject.Active)
            InitializeBackupPictures();
    }
}
