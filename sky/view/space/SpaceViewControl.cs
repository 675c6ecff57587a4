using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>A window into the solar system: a drag turns it, the wheel or two fingers zoom.</summary>
/// <remarks>The scene lives as long as one of these is enabled. All of them show the same view.</remarks>
public sealed class SpaceViewControl : Control, ISpaceCaptureListener
{
    private bool _isInitialized;
    private bool _isStarted;
    private bool _hasPicture;
    private SolarObject? _selectedObject;

    /// <summary>Shows the picture; set in the template.</summary>
    public CroppedSprite? Sprite { get; set; }

    /// <summary>It stands in a list that scrolls, and keeps the drags that begin on it.</summary>
    public bool IsInList { get; set; }

    public override bool HasVerticalRespond => IsInList || base.HasVerticalRespond;
    public override bool HasHorizontalRespond => IsInList || base.HasHorizontalRespond;

    /// <summary>The body that stands out. Give the clock first.</summary>
    public SolarObject? SelectedObject
    {
        get => _selectedObject;
        set
        {
            _selectedObject = value;
            UpdateSelected();
        }
    }

    // These are common to all such controls.
    public ITimeData? TimeData
    {
        get => Manager?.TimeData;
        set
        {
            if (Manager is { } manager)
                manager.TimeData = value;
        }
    }

    public double UserTan
    {
        get => Manager?.UserTan ?? 0;
        set
        {
            if (Manager is { } manager)
                manager.UserTan = value;
        }
    }

    public QuaternionD UserRotation
    {
        get => Manager?.UserRotation ?? QuaternionD.Identity;
        set
        {
            if (Manager is { } manager)
                manager.UserRotation = value;
        }
    }

    private static SpaceCaptureManager? Manager => ServiceInitializer.Instance<SpaceCaptureManager>();

    public void UpdateSelected()
    {
        if (_isInitialized && _isStarted && Manager is { } manager)
            TextureChanged(manager.AddViewer(this, _selectedObject));
    }

    public void TextureChanged(RenderTarget? texture)
    {
        _hasPicture = texture != null;
        Sprite?.SetTexture(texture);
    }

    public override void OnLayout()
    {
        base.OnLayout();
        Sprite?.Alpha = _hasPicture && Manager is { IsComplete: true } ? 1 : 0;
    }

    public override void OnBegin(Vector2 pos) => Manager?.TouchBegin(pos);
    public override void OnEnd() => Manager?.TouchEnd();
    public override void OnMove(Vector2 pos, Vector2 deltaPos) => Manager?.TouchMove(pos, deltaPos);
    public override void OnSlide(Vector2 pos, Vector2 deltaPos, float deltaTime) => Manager?.TouchSlide(pos, deltaPos, deltaTime);
    public override void OnMove2(Vector2[] pos, Vector2[] deltaPos) => Manager?.TouchMove2(pos, deltaPos);
    public override void OnWheel(float wheel) => Manager?.TouchWheel(wheel);

    public override void OnEnableImplOstrel()
    {
        base.OnEnableImplOstrel();
        _isInitialized = true;
        UpdateSelected();
    }

    public override void OnDisableImplOstrel()
    {
        base.OnDisableImplOstrel();
        _isInitialized = false;
        Sprite?.Alpha = 0;
        Manager?.RemoveViewer(this);
    }

    protected override void OnStart()
    {
        base.OnStart();
        _isStarted = true;
        UpdateSelected();
    }
}
