using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The sky with the curve of an object, for others. Its preview has frame, credit and code, the picture that is shared has none of them.</summary>
public sealed class SharingSkyCurve : BaseSharing
{
    private SharingSkyCurveState? _state;

    /// <summary>Behind the texts, which would mix with the names in the sky.</summary>
    public Control Plate { get; set; } = null!;

    protected override float FrameWidth => (_state?.Texture?.Width ?? DefaultSharingSize) - (2 * DefaultFrameOffset);

    // The picture is as large as the window, and its letters keep their share of it.
    private float Scale => _state?.Texture is { } sky ? Math.Min(sky.Width, sky.Height) / (float)DefaultSharingSize : 1;

    public override void SetState(IPanelState panelState, bool isPreview)
    {
        if (panelState is not SharingSkyCurveState state)
            return;
        _state = state;
        state.Params = Filled(state.Params);
        Begin(state, isPreview);
        if (state.Texture != null)
            DefaultBackground.SetTexture(state.Texture, sync: true);
        foreach (var text in (SpriteText[])[Title, Location, Time, Copyright])
        {
            text.MinCharacterSize = 0;
            (text.BaseCharacterSize, text.DesignSize) = (MathF.Round(text.BaseCharacterSize * Scale), text.DesignSize * Scale);
        }

        SetTitle(state, ServiceInitializer.Instance<ISkyObjectsInfoProvider>()?.GetTitle(state.Object) ?? "");
        SetLocation(state.Params);
        SetTime(DateTimeFormatterStyle.Long, DateTimeFormatterStyle.Short, state.Params);
        OnControlIsReady();
    }

    public override void TransformFromPreviewToSharing()
    {
        base.TransformFromPreviewToSharing();
        QR.SceneObject.Active = Copyright.SceneObject.Active = FrameBorders.SceneObject.Active = false;
        OnControlIsReady();
    }

    protected override void Arrange()
    {
        AdjustTitle(Title, FrameWidth, (int)(ExpectedTitleHeight * Scale));

        // Below the credit, as on every card, while there is one.
        var top = Title.BorderMin.Y * Scale;
        if (IsPreview)
        {
            Copyright.BorderMax = Copyright.BorderMax with { Y = top };
            top += Copyright.DesignSize.Y + (Offset * Scale);
        }

        Title.BorderMax = Title.BorderMax with { Y = top };
        top += Title.DesignSize.Y + (Offset * Scale);
        TopBarControl.BorderMax = TopBarControl.BorderMax with { Y = top };
        var width = Math.Max(Title.RealTextWidth, Math.Max(Location.RealTextWidth, Time.RealTextWidth));
        (Plate.DesignSize, Plate.BorderMax) = (new(width + (4 * DefaultFrameOffset), top + TopBarHeight + DefaultFrameOffset), default);
    }
}
