using System.Numerics;

namespace Engine;

/// <summary>A range from which each particle draws its own value.</summary>
public readonly record struct Spread(float Min, float Max)
{
    public static implicit operator Spread(float value) => new(value, value);

    internal float Pick() => Min == Max ? Min : EngineRandom.Range(Min, Max);
}

/// <summary>
/// Throws out many small pictures: a burst, a glow, rising dust. Lengths are in design pixels, in the world and on a canvas alike.
/// </summary>
public class Particles : WorldVisual
{
    [Stored] public Sprite? Sprite;

    /// <summary>Colours all particles that are thrown from now on.</summary>
    [Stored] public Color StartColor = Color.White;

    /// <summary>How fast the whole effect runs; 1 is as designed.</summary>
    [Stored] public float Speed = 1;

    /// <summary>Plays as soon as it is enabled.</summary>
    [Stored] public bool PlaysAtOnce = true;

    /// <summary>Particles thrown each second while it plays.</summary>
    [Stored] public float Rate = 10;

    /// <summary>Particles thrown at once when it starts to play, and again with every loop.</summary>
    [Stored] public int Burst;

    /// <summary>How long particles are thrown, in seconds.</summary>
    [Stored] public float Duration = 1;

    [Stored] public bool Loops = true;

    [Stored] public Spread Lifetime = 1;
    [Stored] public Spread StartSpeed = 200;
    [Stored] public Spread StartSize = 32;

    /// <summary>Degrees, counter-clockwise; 90 is up.</summary>
    [Stored] public Spread Direction = new(0, 360);

    [Stored] public Spread StartRotation = 0;
    [Stored] public Spread Spin = 0;

    /// <summary>The size of the rectangle around the object in which particles begin.</summary>
    [Stored] public Vector2 Area;

    /// <summary>Pixels a second, added each second.</summary>
    [Stored] public Vector2 Gravity;

    /// <summary>The share of the speed that is lost each second.</summary>
    [Stored] public float Drag;

    [Stored] public Gradient ColorOverLife = Gradient.Between(Color.White, Color.Clear);

    /// <summary>The size at the end of a particle's life, as a share of its start size.</summary>
    [Stored] public float EndSize = 1;

    /// <summary>Thrown particles stay where they are in the world when the object moves on.</summary>
    [Stored] public bool StaysInWorld;

    /// <summary>Runs on unscaled time: for effects of the UI, which go on while the game is paused.</summary>
    [Stored] public bool IgnoresTimeScale;

    private Particle[] _flying = [];
    private Matrix3x2 _place;
    private float _time;
    private float _due;
    private bool _mustBurst;

    public bool IsPlaying { get; private set; }

    /// <summary>How many fly now.</summary>
    public int Count { get; private set; }

    public override Rect LocalBounds
    {
        get
        {
            if (Count == 0)
                return default;
            var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
            for (var i = 0; i < Count; i++)
            {
                var reach = new Vector2(_flying[i].Size * 0.75f * MathF.Max(1, EndSize));
                min = Vector2.Min(min, _flying[i].Position - reach);
                max = Vector2.Max(max, _flying[i].Position + reach);
            }
            return new Rect(min.X, min.Y, max.X - min.X, max.Y - min.Y).Transformed(Matrix3x2.CreateScale(PixelSize));
        }
    }

    /// <summary>Plays this effect and all below it from the start.</summary>
    public void Play() => WithAllBelow(Object, static effect => effect.Begin());

    /// <summary>Throws no more; what flies lives on. With all below it.</summary>
    public void Stop() => WithAllBelow(Object, static effect => effect.IsPlaying = false);

    /// <summary>Removes what flies, with all below it.</summary>
    public void Clear() => WithAllBelow(Object, static effect => effect.Count = 0);

    public void StopAndClear()
    {
        Stop();
        Clear();
    }

    protected internal override void Enabled()
    {
        if (PlaysAtOnce)
            Begin();
    }

    protected internal override void Disabled()
    {
        IsPlaying = false;
        Count = 0;
    }

    protected internal override void LateUpdate()
    {
        var seconds = (IgnoresTimeScale ? GameTime.UnscaledDelta : GameTime.Delta) * Speed;
        if (StaysInWorld)
            StayBehind();
        if (seconds <= 0)
            return;
        Fly(seconds);
        if (IsPlaying)
            Throw(seconds);
    }

    protected internal override void Draw(Brush brush)
    {
        if (Sprite is null)
            return;
        var toDesign = brush.PixelSize;
        var width = MathF.Max(Sprite.Size.X, Sprite.Size.Y);
        for (var i = 0; i < Count; i++)
        {
            ref var particle = ref _flying[i];
            var age = particle.Age / particle.Life;
            var size = particle.Size * (1 + (EndSize - 1) * age) / width;
            var (sin, cos) = MathF.SinCos(particle.Rotation * (MathF.PI / 180));
            var place = new Matrix3x2(cos * size, sin * size, -sin * size, cos * size, particle.Position.X, particle.Position.Y) * toDesign;
            brush.Picture(Sprite, place, Color * particle.Color * ColorOverLife.At(age));
        }
    }

    private static void WithAllBelow(SceneObject at, Action<Particles> act)
    {
        for (var i = 0; i < at.Components.Count; i++)
            if (at.Components[i] is Particles effect)
                act(effect);
        for (var i = 0; i < at.Children.Count; i++)
            WithAllBelow(at.Children[i], act);
    }

    private void Begin()
    {
        IsPlaying = true;
        _time = _due = 0;
        _mustBurst = true;
        _place = Object.WorldMatrix;
    }

    /// <summary>What flies is kept in the object's coordinates: when the object moves, it is moved back.</summary>
    private void StayBehind()
    {
        var place = Object.WorldMatrix;
        if (place == _place || !Matrix3x2.Invert(place, out var toLocal))
            return;
        var back = _place * toLocal;
        back.Translation /= PixelSize;
        for (var i = 0; i < Count; i++)
        {
            _flying[i].Position = Vector2.Transform(_flying[i].Position, back);
            _flying[i].Velocity = Vector2.TransformNormal(_flying[i].Velocity, back);
        }
        _place = place;
    }

    private void Fly(float seconds)
    {
        var kept = 0;
        var slower = MathF.Pow(1 - Math.Clamp(Drag, 0, 1), seconds);
        for (var i = 0; i < Count; i++)
        {
            var particle = _flying[i];
            particle.Age += seconds;
            if (particle.Age >= particle.Life)
                continue;
            particle.Velocity = (particle.Velocity + Gravity * seconds) * slower;
            particle.Position += particle.Velocity * seconds;
            particle.Rotation += particle.Spin * seconds;
            _flying[kept++] = particle;
        }
        Count = kept;
    }

    private void Throw(float seconds)
    {
        _due += Rate * MathF.Min(seconds, Duration - _time) + (_mustBurst ? Burst : 0);
        _mustBurst = false;
        for (; _due >= 1; _due--)
            ThrowOne();
        _time += seconds;
        if (_time < Duration)
            return;
        IsPlaying = _mustBurst = Loops;
        _time = 0;
    }

    private void ThrowOne()
    {
        if (Count == _flying.Length)
            Array.Resize(ref _flying, Math.Max(16, Count * 2));
        var (sin, cos) = MathF.SinCos(Direction.Pick() * (MathF.PI / 180));
        _flying[Count++] = new Particle
        {
            Position = new Vector2(EngineRandom.Range(-0.5f, 0.5f), EngineRandom.Range(-0.5f, 0.5f)) * Area,
            Velocity = new Vector2(cos, sin) * StartSpeed.Pick(),
            Life = MathF.Max(Lifetime.Pick(), 0.01f),
            Size = StartSize.Pick(),
            Rotation = StartRotation.Pick(),
            Spin = Spin.Pick(),
            Color = StartColor,
        };
    }

    private struct Particle
    {
        public Vector2 Position;
        public Vector2 Velocity;
        public float Age;
        public float Life;
        public float Size;
        public float Rotation;
        public float Spin;
        public Color Color;
    }
}
