/*
 * Shows a rating row whose stars all start switched on. Pressing a star sets the whole line anew,
 * and the submit button counts the stars that are on and sends the number as text with
 * RateWithValue. Nothing is stored in a setting, so the stars themselves hold the choice.
 */
using System.Globalization;

namespace Ostrel;

/// <summary>Five stars and a button that sends how many are on.</summary>
public sealed class RateMenuItem(string? text, string? textColorTag, string? templateName) : MenuItem(templateName ?? "ListItemRate")
{
    private const float Height = 80;
    private const float WidestButton = 120;

    // What title and stars take of the row.
    private const float BesideButton = 220;

    /// <summary>
    /// In the order of their names, star0 to star4. A slot stays null if the template lacks that
    /// star, and the loops pass over it.
    /// </summary>
    private readonly CheckBox?[] _stars = new CheckBox?[5];
    private Button? _buttonSubmit;

    public override string Name => text ?? "";
    public override float Space => IsVisible ? Height : 0;

    public override void Update(IMenuController controller, SceneObject parent)
    {
        // While the row has no width yet the button keeps its size. At a width of 300 it gets 300
        // - 220 = 80, and from 340 on it stays at 120.
        if (_buttonSubmit != null && Row?.Size(true).X is > 0 and var width)
            _buttonSubmit.DesignSize = _buttonSubmit.DesignSize with { X = Math.Min(width - BesideButton, WidestButton) };
    }

    protected override void Fill(ListItem row, IMenuController controller, IMenuBuilder builder)
    {
        if (textColorTag != null)
            row.TextColorTag = textColorTag;
        row.Title = Localize(text);
        _buttonSubmit = row.GetChildRecursively<Button>("ButtonSubmit");
        _buttonSubmit?.OnButtonClick = _ =>
        {
            controller.PlayClick();
            controller.PerformAction("RateWithValue", _stars.Count(star => star is { On: true }).ToString(CultureInfo.InvariantCulture));
        };
        var home = row.GetChildRecursively<Control>("Stars");
        for (var i = 0; i < _stars.Length; i++)
        {
            if (home?.GetChild<CheckBox>($"star{i}") is not { } star)
                continue;
            _stars[i] = star;
            star.SetOn(true);
            star.OnButtonClick = _ => ChangeStarsState(star);
        }
    }

    /// <summary>All up to the pressed one are on.</summary>
    private void ChangeStarsState(CheckBox who)
    {
        // The flag drops only after the pressed star was set, so that one is still on. Pressing
        // star2 leaves star0 to star2 on and turns star3 and star4 off, which sends 3.
        var isOn = true;
        foreach (var star in _stars)
        {
            star?.SetOn(isOn);
            isOn &= star != who;
        }
    }
}
