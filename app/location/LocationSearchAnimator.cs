using System.Numerics;

namespace Ostrel.NoctovaPro.UI.Controls.LocationPanel;

/// <summary>Makes room for the cancel button beside a search field as long as somebody searches.</summary>
public sealed class LocationSearchAnimator : Component
{
    private readonly AnimatedFloat _animatedFloat = new();
    private LocationSearchState _state;
    private float _startEditBorder;
    private float _startCancelAlpha;

    public Control? EditText { get; set; }
    public Button? Cancel { get; set; }

    /// <summary>Seconds.</summary>
    public float AnimTime { get; set; } = 0.2f;

    // Without and with a search: the field's right border in points, and the button's opacity.
    public Vector2 EditBorder { get; set; }
    public Vector2 CancelAlpha { get; set; } = new(0, 1);

    /// <summary>At once as nobody searches.</summary>
    public void SetState()
    {
        _animatedFloat.StopAnimation();
        Show(EditBorder.X, CancelAlpha.X);
    }

    /// <summary>A field with a text keeps its look.</summary>
    public void CheckState(string? text, bool hasFocus)
    {
        // In an empty field it goes when the keys leave, so they don't stop there.
        Cancel?.IsForPointer = string.IsNullOrEmpty(text);
        if (string.IsNullOrEmpty(text))
            StartAnimation(hasFocus ? LocationSearchState.FocusOrText : LocationSearchState.NoFocusNoText);
    }

    public void StartAnimation(LocationSearchState to)
    {
        _state = to;
        (_startEditBorder, _startCancelAlpha) = (EditText?.BorderMax.X ?? 0, Cancel?.Alpha ?? 0);
        _animatedFloat.StartAnimation(1, 0, Curve.InOutCubic, AnimTime);
    }

    protected override void OnUpdate()
    {
        if (!_animatedFloat.Processing)
            return;
        var share = _animatedFloat.Update(Clock.Delta);
        var (border, alpha) = _state == LocationSearchState.FocusOrText ? (EditBorder.Y, CancelAlpha.Y) : (EditBorder.X, CancelAlpha.X);
        Show(_startEditBorder + ((border - _startEditBorder) * share), _startCancelAlpha + ((alpha - _startCancelAlpha) * share));
    }

    private void Show(float border, float alpha)
    {
        EditText?.BorderMax = EditText.BorderMax with { X = border };
        Cancel?.Alpha = alpha;
    }
}
