using Engine.Desktop;
using Vessick.DependencyInjection;

var home = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create);
DesktopProgram.Run(ValkorimGame.Title, Path.Combine(home, "Valkorim"), "ui/logo", Color.Parse("#35287A"), ValkorimGame.Start);
