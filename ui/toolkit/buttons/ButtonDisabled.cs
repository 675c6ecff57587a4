namespace Ostrel;

/// <summary>A button with a third look, the child "disabled", in which it can't be touched. Without that look it can't be disabled.</summary>
public class ButtonDisabled : Button
{
    public Control? Disabled { get; set; }

    public new virtual bool Enabled
    {
        get => Disabled == null || !Disabled.SceneObject.Active;
        set
        {
            if (Disabled == null || value == Enabled)
                return;
            Disabled.SetActive(!value);
            MouseControl = value;
            NormalControl?.SetActive(value);
        }
    }

    /// <summary>Gives all looks the part of the picture that this icon shows. Where one has a ground, its icon stands on that.</summary>
    public void SetTexture(SpriteBase icon)
    {
        foreach (var look in (ReadOnlySpan<SceneObject?>)[Normal, Pressed, Disabled?.SceneObject])
            ((look?.Find("icon") ?? look)?.Get<Control>() as SpriteBase)?.CopyIcon(icon);
    }

    // Its owner may let it be pressed all the same.
    private protected override bool HasOtherLook => !Enabled;

    protected override void OnCreate()
    {
        base.OnCreate();
        Disabled ??= this.GetChild<Control>("disabled");
        Show(Disabled, false);
    }
}
