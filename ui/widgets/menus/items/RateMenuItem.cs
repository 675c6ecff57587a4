using System.Globalization;

namespace Ostrel;

/// <summary>Five stars and a button that sends how many are on.</summary>
public sealed class RateMenuItem(string? text, string? textColorTag, string? templateName) : MenuItem(templateName ?? "ListItemRate")
{
    private const float Height = 80;
    private const float WidestButton = 120;

    // What title and stars take of the row.
    private const float BesideButton = 220;

    private readonly CheckBox?[] stars = new CheckBox?[5];
    private Button? buttonSubmit;

    public override string Name => text ?? "";
    public override float Space => IsVisible ? Height : 0;

    public override void Update(IMenuController controller, SceneObject parent)
    {
        if (buttonSubmit != null && _control?.Size(true).X is > 0 and var width)
            buttonSubmit.DesignSize = buttonSubmit.DesignSize with { X = Math.Min(width - BesideButton, WidestButton) };
    }

    protected override void Fill(ListItem row, IMenuController controller, IMenuBuilder builder)
    {
        if (textColorTag != null)
            row.TextColorTag = textColorTag;
        row.Title = Localize(text);
        buttonSubmit = row.GetChildRecursively<Button>("ButtonSubmit");
        buttonSubmit?.OnButtonClick = _ =>
        {
            controller.PlayClick();
            controller.PerformAction("RateWithValue", stars.Count(star => star is { On: true }).ToString(CultureInfo.InvariantCulture));
        };
        var home = row.GetChildRecursively<Control>("Stars");
        for (var i = 0; i < stars.Length; i++)
        {
            if (home?.GetChild<CheckBox>($"star{i}") is not { } star)
                continue;
            stars[i] = star;
            star.SetOn(true);
            star.OnButtonClick = _ => ChangeStarsState(star);
        }
    }

    /// <summary>All up to the pressed one are on.</summary>
    private void ChangeStarsState(CheckBox who)
    {
        var isOn = true;
        foreach (var star in stars)
        {
            star?.SetOn(isOn);
            isOn &= star != who;
        }
    }
}
