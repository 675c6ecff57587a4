using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

/// <summary>The coming passes of an object, or a sentence why there are none.</summary>
public abstract class BasePassesList : ListControl
{
    public PassesListMessage Message { get; private set; } = PassesListMessage.NoMessage;

    /// <param name="visiblePassesOnly">Leaves out what can't be seen.</param>
    public virtual void Init(IObjectInfoProvider objectInfoProvider, SkyParams fromParam, bool visiblePassesOnly, int visiblePassesOnlyItemCount, int allPassesItemCount) { }
    public virtual string? TimeText(double jd, string superscript) => "";
    public virtual string DateText(AstroDate date) => "";
}
