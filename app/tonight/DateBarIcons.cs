namespace Ostrel.NoctovaPro;

/// <summary>A row of icons that begins at its right end and has no gaps where one is hidden.</summary>
public class DateBarIcons : Control
{
    private bool _needsLayout = true;

    public Sprite[] Icons { get; set; } = [];

    /// <summary>In points.</summary>
    public float Space { get; set; }

    public void SetIcon(int index, bool active)
    {
        if (index < 0 || index >= Icons.Length)
            return;
        Icons[index].SetActive(active);
        _needsLayout = true;
    }

    public override void OnLayout()
    {
        base.OnLayout();
        if (!_needsLayout)
            return;
        _needsLayout = false;
        var offset = 0f;
        foreach (var icon in Icons)
        {
            if (!icon.SceneObject.Active)
                continue;
            icon.BorderMax = icon.BorderMax with { X = offset };
            offset += icon.DesignSize.X + Space;
        }

        DesignSize = DesignSize with { X = Math.Max(0, offset - Space) };
    }
}
