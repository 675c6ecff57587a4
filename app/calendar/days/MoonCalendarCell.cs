/*
 * Fills a day with a Moon, and at the four key phases with an icon that leans by the same angle.
 * The base Init for the day has to come first, since it resets the cell and would hide the icon.
 * Init for the Moon ends in SetReady, so that the next layout calls Place.
 */
using System.Numerics;
using Ostrel.Sky;
using Ostrel.Sky.Calendar;

namespace Ostrel.NoctovaPro;

/// <summary>A day with its Moon above the number. The days of new and full Moon and of both quarters carry a small icon beside it.</summary>
public sealed class MoonCalendarCell : CalendarCell
{
    private const float MoonShare = 40 / 90f, GapShare = 6 / 90f, NumberHeight = 20;
    private const int UpperRight = 1;

    private static readonly MoonPhaseIconLoader _iconLoader = new();

    private readonly Dictionary<MoonPhase, Control> _moonPhaseIcons = [];
    private Control? _moonPhaseIcon;

    public MoonPhaseControl MoonPhaseControl { get; set; } = null!;

    public void Init(MoonInfo moonInfo)
    {
        MoonPhaseControl.UpdateState(moonInfo.PhaseAngle, moonInfo.Angle);
        if (IsKeyPhase(moonInfo.Phase))
            ShowIcon(moonInfo.Phase, moonInfo.Angle);
        SetReady();
    }

    public override void ResetCell()
    {
        base.ResetCell();
        // Only hidden: the icon stays in the dictionary for the next day of its phase.
        _moonPhaseIcon?.SceneObject.Active = false;
        _moonPhaseIcon = null;
    }

    protected override void Place()
    {
        var side = EvenSize((DesignSize.Y * MoonShare) - 0.5f);
        var gap = WholePixel(DesignSize.Y * GapShare);
        // At a height of 90, with a side of 40 and a gap of 6, 24 points are left, so the Moon
        // begins at 12 and the number at 58.
        var top = WholePixel((DesignSize.Y - side - gap - NumberHeight) / 2);
        (MoonPhaseControl.DesignSize, MoonPhaseControl.BorderMax) = (new(side), new(0, top));
        PlaceNumber(top + side + gap, NumberHeight);
        if (_moonPhaseIcon != null)
            SetIcon(_moonPhaseIcon, UpperRight);
    }

    private static bool IsKeyPhase(MoonPhase phase) => phase is MoonPhase.New or MoonPhase.FirstQuarter or MoonPhase.Full or MoonPhase.LastQuarter;

    private void ShowIcon(MoonPhase phase, float angle)
    {
        if (!_moonPhaseIcons.TryGetValue(phase, out var icon))
        {
            // Made under AnimControl, so it fades in with the Moon. On failure nothing is stored,
            // and the next such day tries again.
            if (_iconLoader.PhaseIconTemplate(phase)?.Create(AnimControl.SceneObject).Get<Control>() is not { } made)
                return;
            _moonPhaseIcons[phase] = icon = made;
            UIUtils.ColorizeRecursively(icon.SceneObject, Styles.Instance.ColorByKey);
        }

        _moonPhaseIcon = icon;
        icon.SceneObject.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, angle);
        icon.SceneObject.Active = true;
    }
}
