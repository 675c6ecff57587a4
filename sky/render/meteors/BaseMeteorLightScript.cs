namespace Ostrel.Sky;

/// <summary>Draws the meteor of a track.</summary>
[Order(-200)]
public abstract class BaseMeteorLightScript : Component
{
    public MeteorTrack? Light { get; set; }

    /// <summary>Points.</summary>
    public float LineWidth { get; set; }
    public Color Color { get; set; }

    /// <summary>Forgets the last meteor.</summary>
    public virtual void PrepareForReuse()
    {
    }

    public Color GetColor(float alpha) => Color with { A = Color.A * alpha };
}
