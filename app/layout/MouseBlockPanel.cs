namespace Ostrel.NoctovaPro;

/// <summary>Keeps drags to the side that begin on it from what lies behind. No screen uses it.</summary>
public class MouseBlockPanel : Control
{
    public override bool HasHorizontalRespond => true;
}
