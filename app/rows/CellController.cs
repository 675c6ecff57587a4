using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <summary>Lies over a row: taps go to its button, drags to the side to its swipe layer. No screen uses it.</summary>
public class CellController : Control
{
    public Button? Button { get; set; }
    public FavoriteCell? FavoriteCell { get; set; }
    public override bool HasHorizontalRespond => true;

    public override void OnClick(Vector2 pos) => Button?.OnClick(pos);
    public override void OnBegin(Vector2 pos) => Button?.OnBegin(pos);
    public override void OnMove(Vector2 pos, Vector2 deltaPos) => FavoriteCell?.OnMove(pos, deltaPos);

    public override void OnEnd()
    {
        Button?.OnEnd();
        FavoriteCell?.OnEnd();
    }

    public override void OnLoseFocus()
    {
        Button?.OnLoseFocus();
        FavoriteCell?.OnLoseFocus();
    }
}
