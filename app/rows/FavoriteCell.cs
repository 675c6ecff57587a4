namespace Ostrel.NoctovaPro;

/// <summary>Lets a row be drawn aside, which uncovers the button that makes it a favourite.</summary>
public class FavoriteCell : Control
{
    /// <summary>The button can be seen.</summary>
    public bool Enable { get; set; }

    /// <summary>The state shown.</summary>
    public bool Favorite { get; set; }
    public FavoriteClickHandler? FavoriteClick { get; set; }

    /// <summary>Asks the store.</summary>
    public Func<bool>? IsFavorite { get; set; }

    public void MoveToTarget(TargetPos target) { }
    public void UpdateIcon(bool favorite) { }

    public enum TargetPos
    {
        Default = 0,
        Left = 1,
        Right = 2,
    }
}
