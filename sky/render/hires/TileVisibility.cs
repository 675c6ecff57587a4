namespace Ostrel.Sky.HiRes;

public enum TileVisibility
{
    Visible,
    Invisible,

    /// <summary>Too small on the screen to be worth pictures of its own.</summary>
    SmallSquare,
}
