using System.Numerics;

namespace Ostrel.Sky.Atlas;

/// <summary>The named features of one body, by category.</summary>
public sealed class PlanetAtlas
{
    /// <summary>So that small craters keep a label.</summary>
    private const float SmallestLabel = 0.005f;

    private FeatureData[] _data = [];
    private Category[] _catData = [];

    public int FeatureDataCount => _data.Length;
    public int CategoriesCount => _catData.Length;

    /// <summary>Stays empty, with a line in the log, when a file is missing or damaged.</summary>
    /// <param name="planetName">In lower case.</param>
    /// <param name="planetRadius">In radii of the Earth.</param>
    public void LoadAtlas(string planetName, float planetRadius)
    {
        try
        {
            var (features, categories) = LocationConverter.LoadDataBinary(planetName);
            for (var j = 0; j < features.Length; j++)
            {
                if ((uint)features[j].Kind >= (uint)categories.Length)
                    throw new InvalidDataException($"\"{features[j].Name}\" belongs to no category");
                categories[features[j].Kind].FdIndexes!.Add(j);
            }
            (_data, _catData) = (features, categories);
            UpdateLabelSize((float)(planetRadius / AstroConstants.KAU));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            (_data, _catData) = ([], []);
            Log.Error($"ERROR: LoadAtlas FileNotLoaded with exception {e.Message}");
        }
    }

    public FeatureData GetFeatureDataByIndex(int index) => _data[index];
    public Category GetCategoryByIndex(int index) => _catData[index];
    public int GetItemsCountInCategory(int catIndex) => _catData[catIndex].FdIndexes!.Count;
    public int GetItemIndexByIndexInCategory(int index, int catIndex) => _catData[catIndex].FdIndexes![index];
    public FeatureData GetFeatureDataByIndexInCategory(int index, int catIndex) => _data[GetItemIndexByIndexInCategory(index, catIndex)];

    /// <summary>One without a name when there is none.</summary>
    public FeatureData GetFeatureDataByName(string name) => Array.FindIndex(_data, it => it.Name == name) is >= 0 and var i ? _data[i] : new();

    public void GetLocationCoordinates(string place, out Vector3 coordinates) => coordinates = GetFeatureDataByName(place).Loc;

    public void UpdateLabelSize(float planetRadiusKM)
    {
        for (var i = 0; i < _data.Length; i++)
            _data[i].DrawSize = Math.Max(_data[i].RealSize / planetRadiusKM, SmallestLabel);
    }
}
