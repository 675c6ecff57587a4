using System.Collections;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

// The object among the planets.
public sealed partial class SharingObjectInfoCard : ISpaceCaptureListener
{
    // Points across the card, which names and lines are made for.
    private const int PointsAcross = 480;

    private SpaceCaptureManager? _space;
    private RenderTarget? _spacePicture;

    public override void SelfCleanup()
    {
        base.SelfCleanup();
        _space?.RemoveViewer(this);
        _spacePicture?.Return();
        (_space, _spacePicture) = (null, null);
    }

    public void TextureChanged(RenderTarget? texture) { }

    /// <summary>With the turn and zoom of the view on the screen, if there is one.</summary>
    private IEnumerator ShowSpace(SharingObjectInfoCardState state)
    {
        _space = ServiceInitializer.Instance<SpaceCaptureManager>();
        if (_space is not { } space)
            yield break;
        if (!space.IsComplete)
        {
            SetClock(state.Params);
            space.TimeData = TimeProvider.TimeData;
        }

        space.AddViewer(this, state.Object as SolarObject);

        // Names and orbits come in slowly.
        while (!space.IsSettled)
            yield return null;

        // Too late: the card goes without.
        if (ImageIsReady)
            yield break;
        _spacePicture = space.TakePicture(DefaultSharingSize, PointsAcross);
        if (_spacePicture != null)
            DefaultBackground.SetTexture(_spacePicture, sync: true);
        Glass.SceneObject.Active = Glass.Shade.SceneObject.Active = false;
        OnBackgroundReady(null);
    }
}
