/*
 * Spreads the photo's five actions evenly over the width of the row, and turns clicks on the two
 * star buttons into one Like callback that carries the wanted state.
 */
namespace Ostrel.NoctovaPro;

/// <summary>What can be done with a photo, in even distances.</summary>
public sealed class PhotoPictureTabButtons : Control
{
    /// <summary>
    /// Places, not buttons: the two star buttons share one. It must match the length of the list in
    /// OnLayout.
    /// </summary>
    private const int Count = 5;

    // Set by the template.
    public Button Share { get; set; } = null!;
    public Button LikeOnButton { get; set; } = null!;
    public Button LikeOffButton { get; set; } = null!;
    public Button Edit { get; set; } = null!;
    public Button Duplicate { get; set; } = null!;
    public Button Delete { get; set; } = null!;

    /// <summary>Gets what the user wants it to be.</summary>
    public Action<bool>? Like { get; set; }

    /// <summary>
    /// Shows one star button and hides the other, without calling Like.
    /// </summary>
    public bool LikeOn
    {
        set
        {
            LikeOnButton.SetActive(value);
            LikeOffButton.SetActive(!value);
        }
    }

    public override void OnLayout()
    {
        base.OnLayout();
        var (room, place) = (Size(inPoints: true).X, 0);
        foreach (var button in (ReadOnlySpan<Button>)[Share, LikeOnButton, Edit, Duplicate, Delete])
        {
            // Centres the button in its fifth of the row: in 400 points, buttons 40 wide begin at
            // 20, 100, 180, 260 and 340.
            var left = WholePixel((room * (place++ + 0.5f) / Count) - (button.DesignSize.X / 2));
            button.BorderMin = button.BorderMin with { X = left };
            if (button == LikeOnButton)
                LikeOffButton.BorderMin = button.BorderMin;
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        LikeOnButton.OnButtonClick = _ => Like?.Invoke(false);
        LikeOffButton.OnButtonClick = _ => Like?.Invoke(true);
    }
}
