namespace Ostrel.NoctovaPro;

/// <summary>The one page of a menu.</summary>
public sealed class MenuTab : NewMenuTab
{
    private const float Top = 34;
    private const float FirstRow = 10;

    public override void Init(Control content, Control? bar, bool createDefaultBar)
    {
        base.Init(content, bar, createDefaultBar);
        if (content is not MenuList list)
            return;
        list.BorderMax = list.BorderMax with { Y = Top };
        list.MinInset = FirstRow;

        // The panel's own bar has the title, and the navigation the way back.
        Bar?.SceneObject.Active = false;
    }
}
