using System.Numerics;
using Ostrel.Interface.Media;
using Ostrel.Service.Media;
using Ostrel.Sky.Media;

namespace Ostrel.Sky;

/// <summary>
/// The picture comes from a worker, since it is large and several may come into view at once. What the program has none of may be on the server.
/// </summary>
public sealed partial class NxProDeepSpaceImageSceneObject
{
    // Photographs come in several sizes.
    private static readonly Vector2 _textureSize = new(256, 256);

    private Texture? _texture;

    public bool IsLoading { get; private set; }

    // The name comes from a record: the resources refuse what leads out of their folder.
    private string PicturePath => "Search/DSO/" + PictureName;

    // "IC 434" is written without the gap.
    private string PictureName => MainTag.Replace(" ", "", StringComparison.Ordinal);
    private bool HasTexture => _texture != null;

    public void LoadImage()
    {
        _imageParams = DSOImageParams.Load(PictureName);
        TakeRenderers();
        if (_imageParams is { Covers: true } && MeshRenderer != null)
            MeshRenderer.SharedMaterial = Resources.Load<Material>("Materials/DeepSkyCover");

        // The picture of a larger neighbour shows it.
        if (DSOScript.IsHeld(Dso))
        {
            Show(null);
            return;
        }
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
        Show(picture);
        if (picture == null)
            LoadRemoteImage();
    }

    private void Show(Texture? picture)
    {
        SetTexture(picture);
        OpacityAnimation.StartAnimation(1, BodyOpacity, Curve.Linear, FadeTime);
    }

    /// <summary>Until a photograph comes, and without a network, the outline stands for the object.</summary>
    private void LoadRemoteImage() => ServiceInitializer.Instance<ISkyMediaProvider>()?.RequestMedia(Dso, SkyObjectMediaType.Sky, (_, _, items) =>
    {
        if (this.IsAlive() && items.Length > 0)
            Download(items[0]);
    }, null, null);

    private void Download(MediaItem<ImageContent> item)
    {
        if (ServiceInitializer.Instance<IMediaDataProvider>() is not { } provider || item.Content?.SourceUrl is not { } source
            || LoaderHelper.GetClosestMediaFile(item, _textureSize, false) is not { } file)
            return;
        provider.LoadTexture(file, source, new LoadingArgs((_, photograph) =>
        {
            if (photograph == null)
                return;
            if (!this.IsAlive())
            {
                provider.Unload(photograph);
                return;
            }

            // The server may have a newer one than the stored one.
            LetGo();
            Show(photograph);
        }, _ => this.IsAlive()));
    }

    private void LetGo()
    {
        IsLoading = false;
        if (_texture != null && !SharedPictures.GiveBack(_texture))
            ServiceInitializer.Instance<IMediaDataProvider>()?.Unload(_texture);
        _texture = null;
    }

    private void SetTexture(Texture? value)
    {
        _texture = value;
        UpdateEllipseVisibility();
        if (MeshRenderer == null)
            return;
        MeshRenderer.Enabled = HasTexture;
        if (value == null)
            return;
        MeshRenderer.Material?.Set(_mainTexId, value);
        MeshRenderer.Material?.Set(_alphaTexId, value);
    }
}
