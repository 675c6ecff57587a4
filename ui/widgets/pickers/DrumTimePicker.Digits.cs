using System.Globalization;

namespace Ostrel;

// Digits that are typed over a drum, or after the keyboard has led there, set it. Over none they are for the first one.
public sealed partial class DrumTimePicker
{
    private const double PauseSeconds = 2;

    private TextDrum? _typedDrum;
    private int _typed, _digits;
    private double _typedAt;

    /// <summary>The user has typed a number. It stands at once.</summary>
    public Action? NumberTyped { get; set; }

    protected override void OnUpdate()
    {
        if (MouseManager.FocusControl is IEditText || Year is null)
            return;

        // Only so digits come from every keyboard: on some they are the upper signs of their keys.
        Input.StartText(default);
        foreach (var sign in Input.Text)
            if (CharUnicodeInfo.GetDecimalDigitValue(sign) is >= 0 and var digit && DrumInQuestion() is { } drum)
                Type(drum, digit);
    }

    protected override void OnDisable()
    {
        if (MouseManager.FocusControl is not IEditText)
            Input.StopText();
        base.OnDisable();
    }

    private TextDrum? DrumInQuestion()
    {
        var drum = Own(SceneObject.FindAny<BaseInterface>()?.KeyboardControl)
            ?? (Input.PointerIsTouch ? null : Own(MouseManager.ControlAt(Input.Pointer))) ?? Own(MouseManager.FocusControl);
        return drum == Am ? Hour : drum ?? (Year.SceneObject.Active ? Year : Hour);

        TextDrum? Own(Control? control) => Array.Find(Drums, each => each == control);
    }

    /// <summary>A digit belongs to those before it, unless there was a pause or the number would be too large.</summary>
    private void Type(TextDrum drum, int digit)
    {
        var (least, most, length) = drum == Year ? (1, MaxYear, 4) : drum == Month ? (1, 12, 2) : drum == Day ? (1, MostDays, 2)
            : drum == Minute ? (0, 59, 2) : AmPm ? (1, 12, 2) : (0, 23, 2);
        if (drum != _typedDrum || Clock.Real - _typedAt > PauseSeconds || _digits == length || (_typed * 10) + digit > most)
            (_typed, _digits) = (0, 0);
        (_typedDrum, _typedAt, _typed, _digits) = (drum, Clock.Real, (_typed * 10) + digit, _digits + 1);
        if (_typed < least)
            return;
        var index = drum == Hour && AmPm ? (_typed % 12) + (12 * Am.CurrentIndex) : _typed;
        drum.CurrentIndex = index;
        drum.OnIndexChanged?.Invoke(index, index);
        NumberTyped?.Invoke();
    }
}
