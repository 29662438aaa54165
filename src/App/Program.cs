return Engine.Desktop.DesktopGame.Run("Loopline", Game.GameInstaller.Install, Game.Art.LogoArt.AppIcon);
