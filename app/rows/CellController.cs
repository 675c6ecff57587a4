using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <summary>Lies over a row: taps go to its button, drags to the side to its swipe layer.</summary>
public class CellController : Control
{
    public Button? button { get; set; }
    public FavoriteCell? favoriteCell { get; set; }
    public override bool HasHorizontalRespond => true;

    public override void OnClick(Vector2 pos) => button?.OnClick(pos);
    public override void OnBegin(Vector2 pos) => button?.OnBegin(pos);
    public override void OnMove(Vector2 pos, Vector2 deltaPos) => favoriteCell?.OnMove(pos, deltaPos);

    public override void OnEnd()
    {
        button?.OnEnd();
        favoriteCell?.OnEnd();
    }

    public override void OnLoseFocus()
    {
        button?.OnLoseFocus();
        favoriteCell?.OnLoseFocus();
    }
}
