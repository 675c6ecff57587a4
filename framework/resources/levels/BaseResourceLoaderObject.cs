namespace Ostrel;

/// <summary>Keeps what its object shows at the level of detail that the owner needs.</summary>
/// <remarks>May be asked in every frame: as long as the needed level stays the same, nothing happens, also after a failure.</remarks>
public abstract class BaseResourceLoaderObject : Component
{
    /// <summary>The target while nothing is loaded.</summary>
    protected const int NoLOD = -1;

    /// <summary>Looks at the needed level in every frame by itself.</summary>
    public bool IsAutoLoad { get; set; }

    public bool IsLoading { get; protected set; }

    /// <summary>All that belongs to the level stands in its place.</summary>
    public Action<int>? LoadingComplete { get; set; }

    /// <summary>What was shown before stays.</summary>
    public Action<int>? LoadingFailed { get; set; }

    /// <summary>The level that the owner needs now.</summary>
    public Func<int>? NeededLOD { get; set; }

    /// <summary>Keeps what was loaded at level 0, to show it at once the next time.</summary>
    public bool CacheZeroLodIsEnabled
    {
        get;
        set
        {
            field = value;
            if (!value)
                ClearLodCache();
        }
    }

    /// <summary>The level that is shown or on its way.</summary>
    public int? Lod => NeededLOD == null ? null : TargetLOD;

    protected int TargetLOD { get; set; } = NoLOD;

    public void LoadResources()
    {
        var needed = NeededLOD?.Invoke() ?? 0;
        if (needed == TargetLOD)
            return;
        TargetLOD = needed;
        IsLoading = true;
        LoadTargetLOD();
    }

    public virtual void UnloadResources() => TargetLOD = NoLOD;

    public virtual bool IsReady() => true;

    public virtual void ClearLodCache() { }

    protected virtual void LoadTargetLOD() { }

    protected override void OnUpdate()
    {
        if (IsAutoLoad)
            LoadResources();
    }

    protected override void OnDestroy()
    {
        UnloadResources();
        ClearLodCache();
    }
}
