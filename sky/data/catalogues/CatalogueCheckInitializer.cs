using Ostrel.Sky;

namespace Ostrel.Initializer;

/// <summary>Looks whether the last start's databases are still there, before the first one is opened.</summary>
public sealed class CatalogueCheckInitializer
{
    public CatalogueCheckInitializer() => SQLiteLogHelper.CheckFiles();
}
