namespace Ostrel.NoctovaPro;

/// <summary>A field of the time machine's date: a tab in the full view, plain text in the small one.</summary>
public class DynamicTimeTab : CheckBox
{
    private float _tabAlpha = 1;

    public SpriteText TextOn { get; set; } = null!;
    public SpriteText TextOff { get; set; } = null!;

    /// <summary>Of the small view.</summary>
    public SpriteText TextStatic { get; set; } = null!;
    public Control? Container { get; set; }

    /// <summary>Stands behind the chosen field.</summary>
    public Control Substrate { get; set; } = null!;

    /// <summary>As wide as the field gets.</summary>
    public string DefaultText { get; set; } = "";

    /// <summary>1 for a tab, 0 for plain text.</summary>
    public float TabAlpha
    {
        set
        {
            _tabAlpha = value;
            if (OnSign != null)
                OnSign.Alpha = value;
            if (OffSign != null)
                OffSign.Alpha = value;
            TextStatic.Alpha = 1 - value;
            ShowLooks();
        }
    }

    public string Text
    {
        get => TextOff.Text;
        set
        {
            TextOn.Text = TextOff.Text = TextStatic.Text = value;
            FitSubstrate();
        }
    }

    /// <summary>Points between text and tab; below 0 the tab is the wider one.</summary>
    public float SubstrateBorder
    {
        get;
        set
        {
            field = value;
            FitSubstrate();
        }
    }

    public string CharacterSizeTag
    {
        set => TextOn.CharacterSizeTag = TextOff.CharacterSizeTag = value;
    }

    public float GetTextWidth(string str) => EvenSize(TextOn.GetTextSizeSimple(str).X);
    public float GetTextWidthForCharacterSize(string str, float size) => EvenSize(TextOn.GetTextWidthForCharacterSize(str, size));

    public void CalculateDesignSize(float fontSize)
    {
        var width = GetTextWidthForCharacterSize(DefaultText, fontSize);
        foreach (var part in (ReadOnlySpan<Control?>)[Container, OnSign, OffSign])
            if (part != null)
                part.DesignSize = part.DesignSize with { X = width };
        DesignSize = DesignSize with { X = width - Math.Min(2 * SubstrateBorder, 0) };
        FitSubstrate();
    }

    public override void SetOn(bool val)
    {
        base.SetOn(val);
        ShowLooks();
    }

    /// <summary>Up and down change the field itself, so it becomes the unit first; the time machine does the rest.</summary>
    public override bool OnKey(Key key)
    {
        if (!On && key is Key.Up or Key.Down)
            OnButtonClick?.Invoke(this);
        return base.OnKey(key);
    }

    private void ShowLooks()
    {
        OnSign?.SetActive(On && _tabAlpha != 0);
        OffSign?.SetActive(!On && _tabAlpha != 0);
        TextStatic?.SetActive(_tabAlpha != 1);
    }

    /// <summary>Years stand at the right of their room, which is wide enough for those before Christ.</summary>
    private void FitSubstrate()
    {
        var free = TextOn.HorizontalAlignment == HorizontalAlignment.Right ? Math.Max(0, (OnSign?.DesignSize.X ?? 0) - GetTextWidth(TextOn.Text)) : 0;
        (Substrate.BorderMin, Substrate.BorderMax) =
            (Substrate.BorderMin with { X = SubstrateBorder + free }, Substrate.BorderMax with { X = SubstrateBorder });
    }
}
