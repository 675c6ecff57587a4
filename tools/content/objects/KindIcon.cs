using System.Numerics;
using Ostrel.Sky;

namespace Ostrel.Content;

/// <summary>Paints an example of each kind of deep-sky object, for the many that have no picture of their own.</summary>
internal static class KindIcon
{
    public static ObjectPicture Paint(DeepSpaceType type, int size)
    {
        var seed = 40 + (int)type;
        var (ratio, angle) = type switch
        {
            DeepSpaceType.Galaxy or DeepSpaceType.PartOfGalaxy => (0.55f, -52),
            DeepSpaceType.ActiveGalaxy => (0.8f, 30),
            DeepSpaceType.BipolarNebula or DeepSpaceType.ProtoplanetaryNebula => (0.42f, -40),
            DeepSpaceType.ClusterOfGalaxies or DeepSpaceType.RegionOfSky => (1, 0),
            _ => (0.84f, 25),
        };
        var picture = new ObjectPicture(size, ratio, angle);
        switch (type)
        {
            case DeepSpaceType.Galaxy or DeepSpaceType.PartOfGalaxy:
                Galaxy("Sb");
                break;
            case DeepSpaceType.ActiveGalaxy:
                Galaxy("SBab");
                Point(new(1, 0.95f, 0.85f), 0.05f, 3);
                break;
            case DeepSpaceType.RadioGalaxy:
                Galaxy("E");
                Jets(new(0.55f, 0.7f, 1));
                break;
            case DeepSpaceType.InteractingGalaxy:
                Galaxies.Paint(picture, "NGC5194", new Galaxy("Sbc", 20), seed, ratio);
                break;
            case DeepSpaceType.ClusterOfGalaxies:
                for (var i = 0; i < 26; i++)
                    picture.AddStar(Scattered(i, 0.8f), size * (0.012f + (0.02f * Part(i, 5))),
                        Vector3.Lerp(new(1, 0.82f, 0.6f), new(0.8f, 0.86f, 1), Part(i, 3)) * 0.9f);
                break;
            case DeepSpaceType.Quasar or DeepSpaceType.PossibleQuasar or DeepSpaceType.Blazar or DeepSpaceType.BLLacertaeObject:
                Point(new(0.72f, 0.84f, 1), 0.07f, 5);
                if (type is DeepSpaceType.Blazar or DeepSpaceType.BLLacertaeObject)
                    Jets(new(0.7f, 0.8f, 1));
                break;
            case DeepSpaceType.Star or DeepSpaceType.EmissionLineStar or DeepSpaceType.YoungStellarObject:
                Point(type == DeepSpaceType.YoungStellarObject ? new(1, 0.7f, 0.45f) : new(0.86f, 0.9f, 1), 0.06f, 5);
                if (type == DeepSpaceType.YoungStellarObject)
                    Nebulae.Cloud(picture, NebulaShape.Chance(seed, ratio, angle, isReflecting: true), seed);
                break;
            case DeepSpaceType.SymbioticStar:
                picture.AddStar(new(0.16f, 0), size * 0.045f, new Vector3(1, 0.6f, 0.35f) * 4);
                picture.AddStar(new(-0.2f, 0), size * 0.026f, new Vector3(0.75f, 0.85f, 1) * 4);
                break;
            case DeepSpaceType.GlobularStarCluster:
                Clusters.Globular(picture, seed, 6);
                break;
            case DeepSpaceType.StarCluster or DeepSpaceType.OpenStarCluster or DeepSpaceType.Unknown:
                Clusters.Open(picture, seed, new ClusterStars(0, 5.6, 0.35f));
                break;
            // So few and so large that they are seen in a list.
            case DeepSpaceType.StellarAssociation:
                for (var i = 0; i < 14; i++)
                    picture.AddStar(Scattered(i, 0.85f), size * (0.018f + (0.022f * Part(i, 5))),
                        Vector3.Lerp(new(1, 0.8f, 0.55f), new(0.75f, 0.85f, 1), Part(i, 3)) * 2.5f);
                break;
            case DeepSpaceType.RegionOfSky:
                Clusters.Open(picture, seed, new ClusterStars(0, 0.56, 0));
                break;
            case DeepSpaceType.StarCloud:
                Clusters.Open(picture, seed, new ClusterStars(0, 33, 1));
                break;
            case DeepSpaceType.PlanetaryNebula or DeepSpaceType.PossiblePlanetaryNebula or DeepSpaceType.ProtoplanetaryNebula:
                Nebulae.Planetary(picture, Nebulae.Ball(seed), seed);
                break;
            case DeepSpaceType.SupernovaRemnant or DeepSpaceType.SupernovaCandidate or DeepSpaceType.SupernovaRemnantCandidate:
                Nebulae.Remnant(picture, NebulaShape.Chance(seed, ratio, angle, isReflecting: false), seed);
                break;
            case DeepSpaceType.ClusterAssociatedWithNebulosity:
                Nebulae.Cloud(picture, NebulaShape.Chance(seed, ratio, angle, isReflecting: false), seed);
                Clusters.Open(picture, seed, new ClusterStars(0, 0.7, 0));
                break;
            case DeepSpaceType.DarkNebula or DeepSpaceType.MolecularCloud or DeepSpaceType.InterstellarMatter:
                Dark();
                break;
            default:
                Nebulae.Cloud(picture, NebulaShape.Chance(seed, ratio, angle, type == DeepSpaceType.ReflectionNebula), seed);
                break;
        }
        return picture;

        void Galaxy(string kind) => Galaxies.Paint(picture, "", new Galaxy(kind, null), seed, ratio);

        void Point(Vector3 colour, float radius, float light)
        {
            picture.AddStar(default, size * radius, colour * light);
            picture.AddStar(default, size * radius * 3.2f, colour * (light * 0.12f));
        }

        void Jets(Vector3 colour) => picture.Add(place =>
        {
            var own = picture.Along(place);
            var across = own.Y / (0.02f + (0.09f * Math.Abs(own.X)));
            return colour * (0.9f * MathF.Exp(-(across * across) - (2.2f * Math.Abs(own.X))));
        });

        // A hole among faint stars and haze.
        void Dark()
        {
            var noise = new Noise(seed);
            picture.Add(place =>
            {
                var away = place.Length() + (0.42f * noise.Fractal(new Vector3(place * 1.9f, 3), 5));
                var haze = new Vector3(0.62f, 0.46f, 0.36f) * (0.42f + (0.25f * noise.Fractal(new Vector3(place * 4, 9), 4)));
                return haze * Math.Clamp((away - 0.42f) * 5, 0, 1) * Math.Clamp((0.98f - place.Length()) * 4, 0, 1);
            });
            for (var i = 0; i < 60; i++)
                if (Scattered(i, 0.86f) is var at && at.Length() > 0.55f)
                    picture.AddStar(at, size * 0.007f, new Vector3(1, 0.94f, 0.85f) * (0.5f + Part(i, 7)));
        }

        // The same in every run.
        float Part(int i, int salt)
        {
            var mixed = unchecked(((uint)i * 0x9E3779B1u) ^ ((uint)salt * 0x85EBCA77u) ^ ((uint)seed * 0xC2B2AE3Du));
            mixed = unchecked((mixed ^ (mixed >> 15)) * 0x2C1B3C6Du);
            return (mixed >> 8) / (float)(1 << 24);
        }

        Vector2 Scattered(int i, float radius)
        {
            var (sin, cos) = MathF.SinCos(Part(i, 1000) * MathF.Tau);
            return new Vector2(cos, sin) * (radius * MathF.Sqrt(Part(i, 2000)));
        }
    }
}
