namespace Ostrel.Astronomy.Satellites;

/// <summary>Something that hides a part of the sky.</summary>
public interface IMask
{
    bool IsMasked(LookAngle direction);
}
