namespace Ostrel;

/// <summary>Where pointer, touches, wheel, keys and text come from: the window, a test, a recording.</summary>
public interface IInputSource
{
    /// <summary>Called once a frame: tells the frame what has happened since the last call, in order.</summary>
    void Read(InputFrame frame);
}
