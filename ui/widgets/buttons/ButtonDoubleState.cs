namespace Ostrel;

/// <summary>A button with a second picture for when it has nothing to offer. It can be touched all the same.</summary>
/// <remarks>Unless they are set, the pictures are "enabled" and "disabled" under the look "normal".</remarks>
public class ButtonDoubleState : Button
{
    public SpriteBase? EnableSprite { get; set; }
    public SpriteBase? DisableSprite { get; set; }

    public new bool Enabled
    {
        get => DisableSprite is not { SceneObject.Active: true };
        set
        {
            if (DisableSprite == null || value == Enabled)
                return;
            DisableSprite.SetActive(!value);
            EnableSprite?.SetActive(value);
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        EnableSprite ??= Normal?.Find("enabled")?.Get<SpriteBase>();
        DisableSprite ??= Normal?.Find("disabled")?.Get<SpriteBase>();
        DisableSprite?.SetActive(false);
    }
}
