namespace Ostrel.Sky;

/// <summary>The picture comes from a worker, since it is large and several may come into view at once.</summary>
public sealed partial class NxProDeepSpaceImageSceneObject
{
    private Texture? texture;

    public bool IsLoading { get; private set; }

    // The name comes from a record: the resources refuse what leads out of their folder.
    private string PicturePath => "Search/DSO/" + MainTag;
    private bool HasTexture => texture != null;

    public void LoadImage()
    {
        imageParams = DSOImageParams.Load(MainTag);
        TakeRenderers();
        if (MainTag.Length == 0)
        {
            Take(null);
            return;
        }
        if (IsAtOnce)
        {
            Take(SharedPictures.Take(PicturePath));
            return;
        }
        IsLoading = true;
        SetTexture(null);
        SharedPictures.Request(PicturePath, picture =>
        {
            if (!IsLoading)
                return false;
            Take(picture);
            return true;
        });
    }

    private void Take(Texture? picture)
    {
        IsLoading = false;
        SetTexture(picture);
        opacityAnimation.StartAnimation(1, bodyOpacity, Curve.Linear, FadeTime);
    }

    private void LetGo()
    {
        IsLoading = false;
        SharedPictures.GiveBack(texture);
        texture = null;
    }

    private void SetTexture(Texture? value)
    {
        texture = value;
        UpdateEllipseVisibility();
        if (meshRenderer == null)
            return;
        meshRenderer.Enabled = HasTexture;
        if (value == null)
            return;
        meshRenderer.Material?.Set(MainTexId, value);
        meshRenderer.Material?.Set(AlphaTexId, value);
    }
}
