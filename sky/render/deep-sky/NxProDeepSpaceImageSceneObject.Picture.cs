namespace Ostrel.Sky;

/// <summary>The picture comes from a worker, since it is large and several may come into view at once.</summary>
public sealed partial class NxProDeepSpaceImageSceneObject
{
    // Parts of one nebula have one name, and so one picture: the last of them gives it back.
    private static readonly Dictionary<string, int> _holders = [];

    private Texture? texture;
    private bool _isHolder;

    static NxProDeepSpaceImageSceneObject() => Engine.OnReset(_holders.Clear);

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
        _isHolder = true;
        _holders[MainTag] = _holders.GetValueOrDefault(MainTag) + 1;
        if (IsAtOnce)
        {
            Take(Resources.Load<Texture>(PicturePath));
            return;
        }
        IsLoading = true;
        SetTexture(null);
        var picture = Resources.LoadAsync<Texture>(PicturePath, urgent: true);
        picture.Completed += () =>
        {
            if (IsLoading)
                Take(picture.Result);
            else if (!_holders.ContainsKey(MainTag))
                Resources.Release(picture.Result);
        };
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
        if (!_isHolder || --_holders[MainTag] > 0)
            return;
        _holders.Remove(MainTag);
        Resources.Release(texture);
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
