using System.Numerics;

namespace Ostrel.NoctovaPro;

/// <summary>Can be clicked, and pushed away to the left.</summary>
public sealed class PhotoAnimationsPreviewButton : Button
{
    public Action? PhotoPreviewButtonSlided { get; set; }

    public override bool HasHorizontalRespond => true;

    public override void OnSlide(Vector2 pos, Vector2 deltaPos, float deltaTime)
    {
        base.OnSlide(pos, deltaPos, deltaTime);
        if (deltaPos.X < 0)
            PhotoPreviewButtonSlided?.Invoke();
    }
}
