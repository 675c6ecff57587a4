namespace Ostrel;

/// <summary>Shows one copy of a template below its object, at the level of detail that is needed.</summary>
public sealed class TemplateResourceLoaderObject : BaseResourceLoaderObject
{
    private LodResource<Template>? _lodObject;
    private LodResource<Template>? _keptObject;
    private LodResourceLoadWork<LodResource<Template>>? _loadWork;

    public ResourceSourceType SourceType { get; set; }

    public string SourcePath { get; set; } = "";

    /// <summary>The copy that is shown.</summary>
    public SceneObject? LodInstance { get; private set; }

    public override bool IsReady() => _lodObject != null && LodInstance.IsAlive();

    /// <summary>Shows nothing from now on. A load under way counts as failed, with level -1.</summary>
    public override void UnloadResources()
    {
        var wasLoading = IsLoading;
        CancelLoad();
        Show(null);
        IsLoading = false;
        base.UnloadResources();
        if (wasLoading)
            LoadingFailed?.Invoke(NoLOD);
    }

    public override void ClearLodCache()
    {
        _keptObject?.Dispose();
        _keptObject = null;
    }

    protected override void LoadTargetLOD()
    {
        CancelLoad();
        if (Lod == 0 && _keptObject != null)
        {
            Complete(_keptObject.Again());
            return;
        }

        var work = LodResourceLoader.MainLoader.EnqueueLoadTemplateAsync(SourcePath, Lod, Complete, SourceType);
        if (work.IsCompleted)
            Complete(work.LoadedResource);
        else
            _loadWork = work;
    }

    private void Complete(LodResource<Template>? template)
    {
        _loadWork = null;
        IsLoading = false;
        if (!this.IsAlive())
        {
            // One that goes before it has woken calls nothing off.
            template?.Dispose();
            return;
        }

        if (template == null)
        {
            LoadingFailed?.Invoke(TargetLOD);
            return;
        }

        if (CacheZeroLodIsEnabled && template.Lod == 0)
            _keptObject ??= template.Again();
        Show(template);
        LoadingComplete?.Invoke(TargetLOD);
    }

    private void Show(LodResource<Template>? template)
    {
        if (LodInstance.IsAlive())
            LodInstance.Destroy();
        _lodObject?.Dispose();
        _lodObject = template;
        LodInstance = template?.Asset?.Create(SceneObject);
    }

    private void CancelLoad()
    {
        _loadWork?.Cancel();
        _loadWork = null;
    }
}
