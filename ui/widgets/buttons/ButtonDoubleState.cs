namespace Ostrel;

/// <summary>A button with a second picture for when it has nothing to offer. It can be touched all the same.</summary>
/// <remarks>Unless they are set, the pictures are "enabled" and "disabled" under the look "normal".</remarks>
public class ButtonDoubleState : Button
{
    public SpriteBase? enableSprite { get; set; }
    public SpriteBase? disableSprite { get; set; }

    public new bool Enabled
    {
        get => disableSprite is not { SceneObject.Active: true };
        set
        {
            if (disableSprite == null || value == Enabled)
                return;
            disableSprite.SetActive(!value);
            enableSprite?.SetActive(value);
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        enableSprite ??= normal?.Find("enabled")?.Get<SpriteBase>();
        disableSprite ??= normal?.Find("disabled")?.Get<SpriteBase>();
        disableSprite?.SetActive(false);
    }
}
