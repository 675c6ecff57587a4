using System.Numerics;

namespace Ostrel;

/// <summary>A button that also tells where a touch goes that began on it.</summary>
public class ButtonMove : Button
{
    public delegate void MoveDelegate(Button who, Vector2 pos, Vector2 deltaPos);

    public MoveDelegate? Moved { get; set; }

    /// <summary>Else the gesture would go to what scrolls around it.</summary>
    public override bool HasVerticalRespond => Moved != null;

    public override void OnMove(Vector2 pos, Vector2 deltaPos)
    {
        base.OnMove(pos, deltaPos);
        Moved?.Invoke(this, pos, deltaPos);
    }
}
