namespace Ostrel.NoctovaPro;

/// <summary>The main bar's surface, from which a round piece is cut out as far as the button in its middle has grown.</summary>
/// <remarks>
/// The mask holds 16 pictures of the piece in four rows of square cells, each at the bottom of its cell. Beside the piece the mask's edge counts.
/// </remarks>
public class MainButtonsBarBackground : MaskedSprite
{
    private const int Columns = 4;
    private const int LastFrame = 15;

    /// <summary>Another part of the bar from which the same piece is cut.</summary>
    public MainButtonsBarBackground? Follower { get; set; }

    /// <summary>0 whole, 1 with the whole piece cut out.</summary>
    public float ShareCutoutProgress
    {
        get;
        set
        {
            if (value == field)
                return;
            field = value;
            ShowFrame();
            UpdateMesh();
            Follower?.ShareCutoutProgress = value;
        }
    }

    public override void OnLayout()
    {
        MaskBorderLeft = MaskBorderRight = (Size(true).X - MaskUvWidth) / 2;
        base.OnLayout();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        ShowFrame();
    }

    /// <summary>The piece keeps its size, and so does all of its picture.</summary>
    protected override void DivideMask(Span<float> places, float length, float points, (float Low, float High) own, (float Low, float High) picture)
    {
        (places[0], places[1], places[2]) = (0, 0, Math.Max(0, picture.Low - own.Low));
        (places[3], places[4], places[5]) = (length - Math.Max(0, picture.High - own.High), length, length);
    }

    private void ShowFrame()
    {
        var frame = (int)((ShareCutoutProgress * LastFrame) + 0.5f);
        (MaskUvLeft, MaskUvTop) = (MaskUvWidth * (frame % Columns), (MaskUvWidth * (1 + (frame / Columns))) - MaskUvHeight);
    }
}
